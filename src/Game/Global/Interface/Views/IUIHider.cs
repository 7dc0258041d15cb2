namespace Halyard.Game.Global.Interface.Views;

/// <summary>Somebody who hides the interface, such as a cut-scene.</summary>
public interface IUIHider;
