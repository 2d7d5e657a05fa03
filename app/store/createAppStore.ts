import {applyMiddleware, legacy_createStore as createStore} from 'redux';
import {thunk} from 'redux-thunk';
import type {AppStore} from '@/app/services/currentStore';
import {rootReducer} from './rootReducer';

export const createAppStore = () =>
  createStore(rootReducer as any, undefined, applyMiddleware(thunk)) as unknown as AppStore;
