/** The models in one place, for code that needs several of them. */
export { NavigationStack } from '@/services/navigation/NavigationStack';
export { Element } from './Element';
export { Notification } from './Notification';
export { Sentence } from './Sentence';
export { Topic } from './Topic';
export { User } from './User';
export { Works } from './Works';
