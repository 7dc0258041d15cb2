using System.Numerics;
using Halyard.Engine.Input;
using Halyard.Engine.Interface;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Global.Interface.Look;
using Halyard.Game.Global.Localization;
using Halyard.Game.Mission.Hud.Look;
using Halyard.Game.Mission.Input.OnScreen;

namespace Halyard.Game.Mission.Hud.Controls;

/// <summary>How a control is shown to a player with keys or a gamepad.</summary>
public enum KeyLook
{
    /// <summary>Nothing: everybody knows the key.</summary>
    None,

    /// <summary>Shows its icon, which fills up with the cooldown, above its key.</summary>
    Sign,

    /// <summary>Shows key, icon and a word, for something that can be done here and now.</summary>
    Hint,
}

/// <summary>Position of a button on a touch screen, from the lower right corner.</summary>
public readonly record struct TouchPlace(float Right, float Above, float Size = 110);

/// <summary>An action on a control panel, with its cooldown: a button on a touch screen, and an icon with its key otherwise.</summary>
public sealed class ShotButton : Visual, IContent, IBean
{
    private const float SignSize = 42, SignCap = 44, HintCap = 44, Gap = 12;

    /// <summary>Distance of a hint from the ends of its dark cloth.</summary>
    private static readonly Vector2 HintPad = new(12, 6);

    private const float FadeCooldownAlpha = 0.5f, CooldownSteps = 40;

    /// <summary>Seconds for which a refused icon shakes, how often, and how far at first.</summary>
    private const float RefusalSeconds = 0.4f, RefusalShakes = 3, RefusalWidth = 9;

    [Inject] private ILocalizationManager localizationManager = null!;

    private string icon = "", action = "", wordKey = "", word = "";
    private (string? Icon, float Top, float Bottom) span;
    private float cooldown = 1, sway;
    private bool isPressed, isRead;
    private bool? isForFingers;
    private double shownAt, refusedAt = double.NegativeInfinity;

    public required InputButton InputButton { get; init; }

    public required TouchPlace TouchPlace { get; init; }

    public KeyLook KeyLook { get; init; }

    /// <summary>The key situation in which its key is looked up; without one, the present one.</summary>
    public string? Situation { get; init; }

    /// <summary>The action whose key is shown.</summary>
    public string Action { get => action; set => Change(ref action, value); }

    /// <summary>A count beside the icon.</summary>
    public string Figure { get; set => Change(ref field, value); } = "";

    public bool IsLocked { get; set => Set(ref field, value); }

    /// <summary>Seconds for which a hint is shown. After that its key is known, and still works.</summary>
    public float HintSeconds { get; set; } = float.PositiveInfinity;

    /// <summary>Whether a press would do nothing now.</summary>
    public bool IsIdle { get; set => Set(ref field, value); }

    public bool IsShown => Object.IsActive;

    /// <summary>How far the cooldown has filled the icon; 0 when it is ready.</summary>
    public float CooldownFill => cooldown % 1;

    /// <summary>Text key of the word of a hint.</summary>
    public string WordKey
    {
        get => wordKey;
        set
        {
            wordKey = value;
            if (IsRunning) Translate();
        }
    }

    private Chord? Chord => World.Input.ChordOf(action, Situation, isMinus: InputButton.Sensitivity < 0);

    /// <summary>Which way a stick has to go for it: the two ends of one would look alike. None where it is a key.</summary>
    private string Way => Chord is { } chord && KeyCaps.IsStick(chord) ? InputButton.Sensitivity < 0 ? "↓" : "↑" : "";

    private float WayWidth => Way.Length > 0 ? World.Interface.Letters.Width(Way, Letters.Lead) + 2 : 0;

    /// <summary>Adds a hidden button.</summary>
    /// <param name="row">A row or column of <see cref="ControlRows"/>.</param>
    public static ShotButton AddTo(SceneObject row, InputButton input, string icon, TouchPlace place, KeyLook look = KeyLook.None,
        string? situation = null, string wordKey = "")
    {
        string action = input.Type.ToString();
        var thing = row.AddArea(action).Object;
        thing.IsActive = false;
        thing.Add(input);
        return thing.Add(new ShotButton
        {
            InputButton = input, TouchPlace = place, KeyLook = look, Situation = situation, icon = icon, action = action, wordKey = wordKey,
        });
    }

    public void Toggle(bool state) => Object.IsActive = state;

    /// <param name="value">The share of the cooldown that has passed: 1 is ready.</param>
    public void CooldownToggle(float value)
        => Set(ref cooldown, Numbers.Approximately(value, 1) ? 1 : MathF.Floor(Math.Clamp(value, 0, 1) * CooldownSteps) / CooldownSteps);

    /// <summary>Shakes the icon, as the answer to a press that can do nothing now.</summary>
    public void Refuse() => refusedAt = Clock.UnscaledNow;

    public void SetSprite(string? sprite) => Set(ref icon, sprite ?? "");

    public Vector2 Measure(float room)
    {
        var letters = World.Interface.Letters;
        if (KeyLook == KeyLook.Hint)
            return new Vector2((Chord?.Width(HintCap, World) ?? 0) + 2 * Gap + SignSize + letters.Width(word, Letters.Lead) + FigureWidth, HintCap) + 2 * HintPad;
        return new(Math.Max(SignSize + FigureWidth, (Chord?.Width(SignCap, World) ?? 0) + WayWidth), SignSize + 8 + (Chord?.Height(SignCap) ?? SignCap));
    }

    public override void Paint(IPaper paper, Vector2 size)
    {
        if (isForFingers == true)
        {
            TouchButtonLook.PaintGround(paper, size, isPressed);
            PaintIcon(paper, size / 2, size.Y / 2, isPressed ? Palette.Ink : Palette.Cloth, hem: 0);
            Write(paper, Figure, Letters.Small, new(size.X / 2, size.Y - 14), Palette.Cloth, TextAlign.Centre, hem: Metrics.Hem);
        }
        else if (KeyLook == KeyLook.Sign) PaintSign(paper, size);
        else if (KeyLook == KeyLook.Hint && !isRead)
        {
            paper.DarkCloth(Vector2.Zero, size);
            PaintHint(paper, size.Y / 2);
        }
    }

    protected override void OnEnable()
    {
        Translate();
        shownAt = Clock.Now;
        OnFrame();
    }

    protected override void OnFrame()
    {
        Set(ref isPressed, InputButton.IsHeld);
        float since = (float)(Clock.UnscaledNow - refusedAt) / RefusalSeconds;
        Set(ref sway, since < 1 ? RefusalWidth * (1 - since) * MathF.Sin(since * RefusalShakes * MathF.Tau) : 0);
        Set(ref isRead, Clock.Now - shownAt > HintSeconds);
        bool areFingers = World.Input.LastDevice == Device.Touch;
        if (areFingers == isForFingers) return;

        isForFingers = areFingers;
        var area = Sewing.AreaOf(this);
        area.IsLeftOut = areFingers || KeyLook == KeyLook.None;
        area.Place(Spot.LowerRight, TouchPlace.Right, TouchPlace.Above, TouchPlace.Size, TouchPlace.Size).Fit(!area.IsLeftOut, !area.IsLeftOut);
    }

    private float FigureWidth => Figure.Length > 0 ? World.Interface.Letters.Width(Figure, Letters.Small) + Cloth.DarkPad : 0;

    private static Colour Pale(Colour colour) => Palette.Ink.Toward(colour, FadeCooldownAlpha);

    private void PaintSign(IPaper paper, Vector2 size)
    {
        float start = (size.X - SignSize - FigureWidth) / 2;
        PaintIcon(paper, new(start + SignSize / 2, SignSize / 2), SignSize, Palette.Cloth, Metrics.Hem);
        paper.TextOnDark(Figure, Letters.Small, new(start + SignSize, SignSize / 2 + 4), IsLocked ? Pale(Palette.Cloth) : Palette.Cloth, World.Interface.Letters);
        // The key of something locked would only invite him to press it.
        if (IsLocked || Chord is not { } chord) return;
        float cap = chord.Height(SignCap);
        var at = new Vector2((size.X - chord.Width(SignCap, World) - WayWidth) / 2, size.Y - cap / 2);
        at.X += paper.PaintChord(chord, at, SignCap, World) + 2;
        Write(paper, Way, Letters.Lead, at, Palette.Cloth, hem: Metrics.Hem);
    }

    private void PaintHint(IPaper paper, float y)
    {
        float x = HintPad.X;
        x += (Chord is { } chord ? paper.PaintChord(chord, new(x, y), HintCap, World) : 0) + Gap;
        PaintIcon(paper, new(x + SignSize / 2, y), SignSize - 6, Palette.Cloth, hem: 0);
        x += SignSize + Gap / 2;
        x += Write(paper, word, Letters.Lead, new(x, y), Palette.Cloth);
        Write(paper, Figure, Letters.Small, new(x + Gap, y), Palette.Cloth);
    }

    /// <summary>A ready icon is whole; an idle one is pale, and one that cools down fills from below.</summary>
    private void PaintIcon(IPaper paper, Vector2 middle, float size, Colour colour, float hem)
    {
        middle.X += sway;
        bool isReady = cooldown == 1 && !IsLocked && !IsIdle && InputButton.IsEnabled;
        paper.Icon(icon, middle, size, isReady ? colour : Pale(colour), hem);
        if (IsLocked) paper.Icon("lock", middle + new Vector2(size * 0.3f), size * 0.55f, colour, Metrics.Hem);
        if (CooldownFill == 0) return;

        // A gun is flat: it would be full long before it is ready, were it filled from the edge of its square.
        var (top, bottom) = FindSpan();
        Vector2 corner = middle - new Vector2(size / 2), end = corner + size * new Vector2(1, bottom);
        Vector2 start = corner + size * new Vector2(0, Numbers.Lerp(bottom, top, CooldownFill));
        paper.Enter(Matrix3x2.Identity);
        paper.Clip([start, new(end.X, start.Y), end, new(start.X, end.Y)]);
        paper.Icon(icon, middle, size, colour);
        paper.Leave();
    }

    /// <summary>Upper and lower end of the icon, as shares of its square.</summary>
    private (float Top, float Bottom) FindSpan()
    {
        if (span.Icon == icon) return (span.Top, span.Bottom);
        float[] heights = [.. IconOutlines.Read(World.Content, icon).SelectMany(ring => ring).Select(point => point.Y / IconOutlines.Grid)];
        span = heights.Length > 0 ? (icon, heights.Min(), heights.Max()) : (icon, 0, 1);
        return (span.Top, span.Bottom);
    }

    private void Translate() => Change(ref word, wordKey.Length > 0 ? localizationManager.Translate(wordKey) : "");

    private void Change(ref string field, string value)
    {
        if (field == value) return;
        field = value;
        Sewing.AreaOf(this).Changed();
    }
}
