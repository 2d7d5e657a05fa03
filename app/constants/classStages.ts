export interface ClassStage {
  /** The label in the menu. */
  text: string;
  grade: string;
  /** Comes before the number in the name of a class. Without a prefix, the name can be chosen freely. */
  prefix?: string;
}

export const classStages: ClassStage[] = [
  {text: '初中', grade: '初中', prefix: '初'},
  {text: '高中', grade: '高中', prefix: '高'},
  {text: '其他(社团,兴趣班等)', grade: '其他'},
];

const OTHER_STAGE = classStages[2];

export const stageOf = (grade?: string): ClassStage => classStages.find(stage => stage.grade === grade) ?? OTHER_STAGE;

/** The name of a class, from its number or its free name. */
export const nameOfClass = ({prefix = ''}: ClassStage, classNo: string) => prefix + classNo;
