namespace Halyard.Game.Global.Interface.Views;

/// <summary>Marks callers that hide the interface, such as a cutscene.</summary>
public interface IUIHider;
