using System.Numerics;
using Halyard.Engine.Interface;
using Halyard.Engine.Maths;
using Halyard.Game.Bindora;
using Halyard.Game.Global.Interface.Look;
using Halyard.Game.Global.Localization;
using Halyard.Game.Mission.Hud.Look;

namespace Halyard.Game.Mission.Hud.Job;

/// <summary>
/// Shows the distance from the hero, at the left end, to a followed vehicle between too near and too far, with the seconds that are left. Words name both ends,
/// and its icon turns red toward the distances of the warnings.
/// </summary>
public sealed class UICarQuestDistanceView : Visual, IBean
{
    private const float Length = 236, Steps = 200, Gap = 26;

    /// <summary>Size of the hero's arrow, as on the map, and where the bar begins after it.</summary>
    private const float HeroSize = 26, Start = 48;

    /// <summary>The middle of the bar and of the words below it.</summary>
    private const float BarMiddle = 22, EndsMiddle = 54;

    /// <summary>The least room between the words of the two ends.</summary>
    private const float BetweenEnds = 6;

    /// <summary>Share of the bar that shows the goal.</summary>
    private const float Goal = 0.15f;

    /// <summary>Colour of the handle by the share of the bar between it and the nearer warning: 1 is fine, 0 is about to fail.</summary>
    private static readonly Curve HandlerColorCurve = Curve.Lines((0, 0), (0.04f, 1));

    [Inject] private ILocalizationManager localizationManager = null!;

    private float share, near, far;
    private bool isFarGood, isWarning;
    private string wordsKey = "", words = "", nearEnd = "", farEnd = "";
    private int? secondsLeft;

    public Colour HandlerColor
        => isWarning ? Palette.Red : Palette.Red.Toward(Palette.Cloth, HandlerColorCurve[MathF.Min(share - near, isFarGood ? 1 : far - share)]);

    public void SetDistanceSlider(in VehicleDistanceSliderConfig range)
    {
        Object.IsActive = true;
        Set(ref isFarGood, range.IsFarGood);
        Set(ref isWarning, range.Warning != null);
        float least = range.MinValue, length = range.MaxValue - least;
        Set(ref near, (range.Fine.MinValue - least) / length);
        Set(ref far, (range.Fine.MaxValue - least) / length);
        Set(ref share, MathF.Round(Numbers.InverseLerp(least, range.MaxValue, range.CurrentValue) * Steps) / Steps);
        string key = range.Warning ?? "Distance";
        int? seconds = range.SecondsLeft is { } left ? (int)MathF.Ceiling(left) : null;
        if (key == wordsKey && seconds == secondsLeft) return;
        (wordsKey, secondsLeft) = (key, seconds);
        Set(ref words, localizationManager.Translate(key) + (seconds is { } whole ? $" · {whole}" : ""));
    }

    public override void Paint(IPaper paper, Vector2 size)
    {
        float y = BarMiddle, from = Math.Clamp(near, 0, 1), to = isFarGood ? 1 - Goal : Math.Clamp(far, 0, 1);
        paper.Enter(Matrix3x2.CreateRotation(MathF.PI / 2) * Matrix3x2.CreateTranslation(HeroSize / 2, y));
        paper.Icon("player", Vector2.Zero, HeroSize, Palette.Amber, Metrics.Hem);
        paper.Leave();
        paper.HemmedBar(new(Start, y - 4), new(Length, 8), 1, Palette.Red);
        if (isFarGood) paper.Plate(new(Start + Length * to, y - 4), new(Length * Goal, 8), Palette.Teal, cut: 1);
        paper.Plate(new(Start + Length * from, y - 4), new(Length * (to - from), 8), Palette.InkQuiet, cut: 1);
        paper.Icon("car", new(Start + Length * share, y), 36, HandlerColor, Metrics.Hem);
        var letters = World.Interface.Letters;
        // As long as all is well, the words at its ends say enough.
        if (isWarning || secondsLeft != null)
            paper.TextOnDark(words, Letters.Lead, new(Start + Length + Gap, y), isWarning ? Palette.RedPale : Palette.Cloth, letters);
        float endOfNear = paper.TextOnDark(nearEnd, Letters.Small, new(0, EndsMiddle), Palette.RedPale, letters);
        if (isFarGood) return;
        // Long words push the far one out to the right.
        float start = MathF.Max(Start + Length + HeroSize - letters.Width(farEnd, Letters.Small) - Cloth.DarkPad, endOfNear + BetweenEnds);
        paper.TextOnDark(farEnd, Letters.Small, new(start, EndsMiddle), Palette.RedPale, letters);
    }

    protected override void OnEnable()
    {
        // The language may have changed in the menu.
        wordsKey = "";
        (nearEnd, farEnd) = (localizationManager.Translate("Too Close!"), localizationManager.Translate("Too Far!"));
        base.OnEnable();
    }
}
