/** What the records of all works have in common. They say that the works are new, not historical. */
export const studio = 'Quillet 画室';

/**
 * Creates the record of a work, as the service lists it. `leaves` are its pictures: each has a size, a paper and a
 * function `paint(sheet)`. `manner` is the historical period whose style the work imitates.
 */
export function work(id, category, name, { manner, material, explain, tags, author = studio, leaves, ...leaf }) {
  return {
    id, category, name, author,
    years: manner ? `今作，仿${manner}` : '今作',
    material_quality: material,
    producing_area: studio,
    source: '本应用画室新绘，非历史原件',
    explain, tags: tags.split(' '),
    leaves: (leaves ?? [leaf]).map((one, at) => ({ seed: seedOf(id) + at, ...one })),
  };
}

const seedOf = (id) => [...id].reduce((sum, letter) => (sum * 31 + letter.charCodeAt(0)) % 99991, 7);
