/*
 * Decides whether Collider2DRaycastFilter accepts points inside its polygons or outside them.
 */
namespace Halyard.Game.Global.Interface.Look;

public enum ColliderInteraction { Inside = 0, Outside = 1 }
