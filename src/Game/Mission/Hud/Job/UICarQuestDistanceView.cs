using System.Numerics;
using Halyard.Engine.Interface;
using Halyard.Engine.Maths;
using Halyard.Game.Bindora;
using Halyard.Game.Global.Interface.Look;
using Halyard.Game.Global.Localization;
using Halyard.Game.Mission.Hud.Look;

namespace Halyard.Game.Mission.Hud.Job;

/// <summary>Shows the distance to a followed vehicle between too near and too far, in words too. Its icon turns red toward either end.</summary>
public sealed class UICarQuestDistanceView : Visual, IBean
{
    private const float Length = 236, Steps = 200, Gap = 26;

    /// <summary>Share of the bar at either end that is a warning.</summary>
    private const float End = 0.15f;

    /// <summary>Colour of the handle by its distance from the middle of the range: 1 is fine, 0 is about to fail.</summary>
    private static readonly Curve HandlerColorCurve = Curve.Lines((-0.45f, 0), (-0.25f, 1), (0.25f, 1), (0.45f, 0));

    [Inject] private ILocalizationManager localizationManager = null!;

    private float share;
    private bool isFarGood, isNearFine;
    private string wordsKey = "", words = "";

    public Colour HandlerColor
    {
        get
        {
            float off = share - 0.5f;
            return isFarGood && off > 0 || isNearFine && off < 0 ? Palette.Cloth : Palette.Red.Toward(Palette.Cloth, HandlerColorCurve[off]);
        }
    }

    public void SetDistanceSlider(float maxDistance, float minDistance, float currentDistance, bool isFarGood = false, bool isNearFine = false)
    {
        Object.IsActive = true;
        Set(ref this.isFarGood, isFarGood);
        Set(ref this.isNearFine, isNearFine);
        Set(ref share, MathF.Round(Numbers.InverseLerp(minDistance, maxDistance, currentDistance) * Steps) / Steps);
        string key = share < End && !isNearFine ? "Too Close!" : share > 1 - End && !isFarGood ? "Too Far!" : "Distance";
        if (key != wordsKey) Set(ref words, localizationManager.Translate(wordsKey = key));
    }

    public override void Paint(IPaper paper, Vector2 size)
    {
        float y = size.Y / 2;
        paper.HemmedBar(new(2, y - 4), new(Length, 8), 1, Palette.Red);
        if (isFarGood) paper.Plate(new(2 + Length * (1 - End), y - 4), new(Length * End, 8), Palette.Teal, cut: 1);
        paper.Plate(new(2 + Length * End, y - 4), new(Length * (1 - 2 * End), 8), Palette.InkQuiet, cut: 1);
        paper.Icon("car", new(2 + Length * share, y), 36, HandlerColor, Metrics.Hem);
        paper.TextOnDark(words, Letters.Lead, new(2 + Length + Gap, y), wordsKey == "Distance" ? Palette.Cloth : Palette.RedPale, World.Interface.Letters);
    }

    protected override void OnEnable()
    {
        // The language may have changed in the menu.
        wordsKey = "";
        base.OnEnable();
    }
}
