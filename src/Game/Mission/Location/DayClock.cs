using Halyard.Engine.Objects;
using Halyard.Engine.Picture;
using Halyard.Game.Global.GameMode;
using Halyard.Game.Global.Preference;

namespace Halyard.Game.Mission.Location;

/// <summary>Advances the time of day of a location while the game is played. Menus and dialogs pause it.</summary>
public sealed class DayClock : Component
{
    /// <summary>Seconds of play for an hour of daylight. Nights pass twice as fast.</summary>
    private const float SecondsOfHour = 150;

    /// <summary>How far below the horizon the sun is when the last red has left the sky.</summary>
    private const float Nightfall = -0.2f;

    /// <summary>Hours from one saved value to the next: some seconds of play.</summary>
    private const float LeastStep = 0.03f;

    private const string HourKey = "HourOfDay";

    private IPreferenceManager? preferenceManager;
    private float savedHour;

    public float FirstHour { get; init; } = 9;

    /// <summary>Whether it is always the first hour.</summary>
    public bool StandsStill { get; init; }

    /// <summary>Whether the day goes on where the player left it, also after the program has ended. Only the lessons always begin at the first hour.</summary>
    public bool GoesOn { get; init; }

    protected override void OnCreate()
    {
        World.Picture.Hour = FirstHour;
        if (StandsStill) return;
        preferenceManager = World.Scenes.FindComponent<IPreferenceManager>();
        bool isLesson = World.Scenes.FindComponent<IGameModeManager>()?.CurrentGameMode() == GameModeType.Tutorial;
        if (GoesOn && !isLesson && preferenceManager != null) World.Picture.Hour = preferenceManager.LoadValue(HourKey, FirstHour);
        savedHour = World.Picture.Hour;
    }

    protected override void OnFrame()
    {
        if (StandsStill) return;
        var picture = World.Picture;
        float haste = SunPath.At(picture.Hour).Y < Nightfall ? 2 : 1;
        picture.Hour = (picture.Hour + Clock.Delta * haste / SecondsOfHour) % 24;
        // A film has an hour of its own, and pauses the game.
        if (Clock.Delta == 0 || MathF.Abs(picture.Hour - savedHour) < LeastStep) return;
        savedHour = picture.Hour;
        preferenceManager?.SaveValue(HourKey, savedHour);
    }

    /// <summary>Puts the clock back: the street behind the main menu is always seen by day.</summary>
    protected override void OnDestroy() => World.Picture.Hour = PictureSpace.UsualHour;
}
