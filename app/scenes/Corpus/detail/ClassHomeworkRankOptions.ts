/** The teacher's marks. Names and values have the same order. */
export const rankNames = ['全部标记', '范文', '优秀', '标杆', '良好'];
export const rankValues = [0, 1, 2, 3, 4];

export const sortNames = ['默认排序', '分数', '阅读量', '评论数', '字数', '喜欢数'];
export const sortValues = ['pubTime', 'score', 'readCount', 'totalSocialCount', 'wordCount', 'likeDegree'] as const;
