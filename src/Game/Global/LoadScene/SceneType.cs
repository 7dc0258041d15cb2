/*
 * Sorts scenes; LoadSceneManager tracks only Mission and Location as current.
 */
namespace Halyard.Game.Global.LoadScene;

public enum SceneType { Menu = 0, Shop = 10, Mission = 20, Location = 30 }
