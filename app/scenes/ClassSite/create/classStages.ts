/** What kind of class it is, and with that how it is named. */
export interface ClassStage {
  chooseType: 'junior' | 'senior' | 'other';
  /** In the sheet. */
  text: string;
  grade: string;
  /** Stands before the number in the name of the class. */
  prefix: string;
  /** It is called by a number, others by any name. */
  haveClassNo: boolean;
}

export const classStages: ClassStage[] = [
  {chooseType: 'junior', text: '初中', grade: '初中', prefix: '初', haveClassNo: true},
  {chooseType: 'senior', text: '高中', grade: '高中', prefix: '高', haveClassNo: true},
  {chooseType: 'other', text: '其他(社团,兴趣班等)', grade: '其他', prefix: '', haveClassNo: false},
];

export const classNameOf = ({prefix}: ClassStage, classNo: string) => `${prefix}${classNo}`;
