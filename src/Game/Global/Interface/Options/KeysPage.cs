/*
 * Builds the scrolling list of key bindings and keeps its names in the current language. AddTo
 * makes the head, the list and this component, and notes each row with its text key. PostResolved
 * then names the rows, and each LanguageChangedEvent names them again. The rows must be there
 * before PostResolved runs, or they stay nameless until the language changes.
 */
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;
using Halyard.Game.Global.Interface.Look;
using Halyard.Game.Global.Localization;

namespace Halyard.Game.Global.Interface.Options;

/// <summary>The list of all key bindings. Up and down change the page.</summary>
public sealed class KeysPage : Component, IPostResolved
{
    private const float RowHeight = 60;

    /// <summary>The listed actions with their text keys and the situations in which they count.</summary>
    private static readonly (string Text, string Action, string Situation)[] Actions =
    [
        ("Go forward, go back", "VerticalMove", "foot"), ("Go right, go left", "HorizontalMove", "foot"), ("Sprint", "Sprint", "foot"), ("Jump", "Jump", "foot"),
        ("Interact, get in, get out", "Interact", "foot"), ("Change form", "Interact", "foot"),
        ("Hit, shoot", "Shoot", "foot"), ("Aim", "Aim", "foot"), ("Reload", "Reload", "foot"), ("Kick", "Kick", "foot"), ("Throw", "Throw", "foot"),
        ("Change weapon", "Weapons", ""), ("First ability", "Ability1", "foot"), ("Second ability", "Ability2", "foot"), ("Third ability", "Ability3", "foot"),
        ("Use a Plaster Tin", "UseMedKit", ""), ("Put on a Cork Vest", "UseArmor", ""), ("Get a Second Wind", "UseStaminaKit", ""),
        ("Item/RepairKit", "UseRepairKit", ""), ("Long Arm: pictures of yourself", "SelfieStick", ""), ("Take in tow", "AerostatBind", ""),
        ("Stop towing", "AerostatUnbind", ""), ("Open the parachute", "Parachute", "foot"), ("Drop the parachute", "WrapUpParachute", "foot"),
        ("Swimming: up", "Jump", "foot"), ("Swimming: dive", "Dive", "foot"),
        ("Drive, brake", "VerticalMove", "vehicle"), ("Vehicle: jump", "VehicleJump", "vehicle"), ("Vehicle: hand brake", "HandBrake", "vehicle"),
        ("Vehicle: lean forward, lean back", "Lean", "vehicle"), ("Vehicle: next station", "NextStation", "vehicle"), ("Vehicle: change weapon", "Weapons", "vehicle"),
        ("Vehicle: take an offer", "Notice", "vehicle"), ("Vehicle: beacon", "VehicleBeaconLights", "vehicle"),
        ("Vehicle: shoot", "Shoot", "vehicle"), ("Vehicle: second gun", "Fire2", "vehicle"),
        ("Tank, Strider, Roller: drive", "VerticalMove", "tank"), ("Tank, Strider: shoot", "Shoot", "tank"),
        ("Tank, Strider: second gun", "Fire2", "tank"), ("Helicopter: forward, back", "VerticalMove", "aircraft"),
        ("Fly up, fly down", "VerticalHelicopter", "aircraft"), ("Plane: more throttle, less throttle", "VerticalHelicopter", "plane"),
        ("Plane: nose down, nose up", "VerticalMove", "plane"),
        ("Take an offer, answer a call", "Notice", ""), ("Map", "Map", ""), ("Pause", "Back", ""),
    ];

    /// <summary>
    /// Keeps the text keys, because a row holds only the translated name, from which no other
    /// language could be reached. A list of pairs also allows an action to come twice, as "Jump" on
    /// foot does for jumping and for swimming up.
    /// </summary>
    private readonly List<(KeyRow Row, string Text)> rows = [];

    [Inject] private ILocalizationManager localizationManager = null!;

    /// <summary>
    /// Returns the object of the page, which the options screen takes as the finished content of
    /// its tab.
    /// </summary>
    public static SceneObject AddTo(SceneObject sheet)
    {
        // OptionsUIView.AddPage recognises the finished page by this very name. Under another one
        // it would put an empty column into it.
        var page = sheet.AddArea("KeysPage").Fill(24, 36, 24, 36);
        // The head is 48 high, and the list below starts at the same 48.
        var head = page.Object.AddArea("Head").FillAcross(0, 48);
        head.Object.Add(new KeysHead());
        // Away from the signs of the devices, of which an arrow would seem a part.
        var list = ReadingList.AddTo(page.Object, new(0, 48, 0, 0), marksAt: 48).Entries;
        var keys = page.Object.Add(new KeysPage());
        foreach (var (text, action, situation) in Actions)
        {
            // The row gets no name yet: translating waits for PostResolved, when the manager is
            // there.
            var row = list.AddGap(RowHeight).Object.Add(new KeyRow(action, situation));
            keys.rows.Add((row, text));
        }
        return page.Object;
    }

    public void PostResolved()
    {
        // Names the rows at once, without waiting for an event. Update doesn't read its
        // parameters, so default will do.
        Update(default);
        localizationManager.AddListener<LanguageChangedEvent>(Update, EventContextType.Global);
    }

    private void Update(LanguageChangedEventParameters parameters)
    {
        foreach (var (row, text) in rows) row.Name = localizationManager.Translate(text);
    }
}
