/** The base of classes that add operations to a server record. The instance has all fields of the record. */
export class Model {
  constructor(record?: object) {
    Object.assign(this, record);
  }
}

/** Returns `Model` as the base class for records with these fields. */
export const modelOf = <Fields extends object>() => Model as new (record?: Partial<Fields>) => Model & Fields;
