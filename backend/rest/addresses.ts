/**
 * Stands for the backend's own address in everything that is stored. Callers reach it under different ones (a phone by
 * the network, a browser by "localhost"), so each gets and sends the one that he uses.
 */
export const HERE = 'https://backend.invalid';
