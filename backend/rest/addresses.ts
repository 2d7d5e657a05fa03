/**
 * Stands for the backend's own address in all stored data. Clients reach the backend under different addresses (a phone
 * by IP address, a browser by "localhost"), so requests and responses contain the one that the client uses.
 */
export const ORIGIN_PLACEHOLDER = 'https://backend.invalid';
