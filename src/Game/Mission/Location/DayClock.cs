using Halyard.Engine.Objects;
using Halyard.Engine.Picture;

namespace Halyard.Game.Mission.Location;

/// <summary>Advances the time of day of a location while the game is played. Menus and dialogs pause it.</summary>
public sealed class DayClock : Component
{
    /// <summary>Seconds of play for an hour of daylight. Nights pass twice as fast.</summary>
    private const float SecondsOfHour = 150;

    /// <summary>How far below the horizon the sun is when the last red has left the sky.</summary>
    private const float Nightfall = -0.2f;

    public float FirstHour { get; init; } = 9;

    /// <summary>Whether it is always the first hour.</summary>
    public bool StandsStill { get; init; }

    protected override void OnCreate() => World.Picture.Hour = FirstHour;

    protected override void OnFrame()
    {
        if (StandsStill) return;
        var picture = World.Picture;
        float haste = SunPath.At(picture.Hour).Y < Nightfall ? 2 : 1;
        picture.Hour = (picture.Hour + Clock.Delta * haste / SecondsOfHour) % 24;
    }

    /// <summary>Puts the clock back: the street behind the main menu is always seen by day.</summary>
    protected override void OnDestroy() => World.Picture.Hour = PictureSpace.UsualHour;
}
