export { Crypto } from './Crypto';
export { Geolocation } from './Geolocation';
export { Images } from './Images';
export { Post } from './Post';
