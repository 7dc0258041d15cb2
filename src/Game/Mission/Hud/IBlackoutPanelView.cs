using System.Numerics;
using Halyard.Engine.Interface;
using Halyard.Game.Global.Interface.Views;

namespace Halyard.Game.Mission.Hud;

/// <summary>A black screen with a short text.</summary>
public interface IBlackoutPanelView : IView
{
    /// <param name="duration">Seconds of game time.</param>
    /// <param name="message">A text key, or nothing.</param>
    /// <param name="speed">Share of the remaining light that goes in a sixtieth of a second.</param>
    void MakeScreenDark(float duration, string message, float speed);

    /// <summary>Lets the picture come out of the dark, as after a time of which nothing is told.</summary>
    void Dawn();

    void ChangeMessage(string message);

    /// <summary>Shows above the darkness from where the hit came that brought it. Does nothing unless it has just begun.</summary>
    /// <param name="color">Of the sign.</param>
    /// <param name="from">Toward the attacker, in the world; zero for any side.</param>
    void ShowLastBlow(Colour color, Vector3 from);
}
