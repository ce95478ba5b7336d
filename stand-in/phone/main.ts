/*
 * Loads the style sheet and fills the page with one fixed word.
 */
import './main.css'

document.body.textContent = '手机'
