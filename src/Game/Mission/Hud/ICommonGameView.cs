using Halyard.Game.Global.Interface.Views;

namespace Halyard.Game.Mission.Hud;

/// <summary>What is on the screen in every situation of a mission.</summary>
public interface ICommonGameView : IView;
