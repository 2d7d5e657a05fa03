export interface ClassStage {
  /** As it is offered. */
  text: string;
  grade: string;
  /** Stands before the number in the name; a class without one has a free name. */
  prefix?: string;
}

export const classStages: ClassStage[] = [
  {text: '初中', grade: '初中', prefix: '初'},
  {text: '高中', grade: '高中', prefix: '高'},
  {text: '其他(社团,兴趣班等)', grade: '其他'},
];

const OTHER_STAGE = classStages[2];

export const stageOf = (grade?: string): ClassStage => classStages.find(stage => stage.grade === grade) ?? OTHER_STAGE;

/** What a class is called, from its number or its free name. */
export const classNameOf = ({prefix = ''}: ClassStage, classNo: string) => prefix + classNo;
