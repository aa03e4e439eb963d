/** A record of the server with operations: it holds every field of the record, and reads like it. */
export class Model {
  constructor(record?: object) {
    Object.assign(this, record);
  }
}

/** `Model` as the base of a class for records with these fields. */
export const modelOf = <Fields extends object>() => Model as new (record?: Partial<Fields>) => Model & Fields;
