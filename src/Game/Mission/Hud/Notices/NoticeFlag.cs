/*
 * Paints a notice's icon, on a flag if it has a colour, and below it a line for news that waits.
 * Show and FocusFill set what Paint reads, and OnFrame moves phase while there is an effect, from
 * which Paint derives a wave between -1 and 1.
 */
using System.Numerics;
using Halyard.Engine.Interface;
using Halyard.Engine.Objects;
using Halyard.Engine.Time;
using Halyard.Game.Global.Interface.Look;
using Halyard.Game.Global.Notices;

namespace Halyard.Game.Mission.Hud.Notices;

/// <summary>Draws the flag of a notice over the city, with its icon.</summary>
public sealed class NoticeFlag : Visual
{
    /// <summary>
    /// 24 steps in 1.2 seconds make 20 changes a second, however high the frame rate.
    /// </summary>
    private const float Height = 56, EffectSeconds = 1.2f, EffectFrames = 24;

    private string icon = "";
    private Colour? colour;
    private NotificationEffectType effect = NotificationEffectType.None;
    private float phase;

    /// <summary>Length of the line below the flag that says that something new waits, from 0 to 1.</summary>
    public float FocusFill { get; set => Set(ref field, value); }

    public static NoticeFlag AddTo(SceneObject parent)
    {
        var area = parent.AddArea("Flag");
        area.Size = new(84, Height);
        area.Fit(width: false);
        return area.Object.Add(new NoticeFlag());
    }

    public void Show(string newIcon, Colour? flag, NotificationEffectType newEffect = NotificationEffectType.None)
    {
        Set(ref icon, newIcon);
        Set(ref colour, flag);
        Set(ref effect, newEffect);
    }

    public override void Paint(IPaper paper, Vector2 size)
    {
        if (colour is { } cloth) paper.Flag(Vector2.Zero, new(size.X, Height), cloth, hem: Metrics.Hem);
        var middle = new Vector2(size.X * 0.4f, Height / 2);
        float wave = MathF.Sin(phase * MathF.Tau);
        var ink = colour is { } ground ? Palette.On(ground) : Palette.Cloth;
        // The reward effect swings the size between 30 and 38. Without a flag the icon gets a hem
        // of its own.
        paper.Icon(icon, middle, effect == NotificationEffectType.ChallengeRewardEffect ? 34 + 4 * wave : 34, ink, colour == null ? Metrics.Hem : 0);
        // The star shows only in the first half of each cycle and is largest, at 18, when phase is
        // 0.25.
        if (effect == NotificationEffectType.GemEffect && wave > 0) paper.Icon("star", middle + new Vector2(15, -14), 18 * wave, Palette.Cloth);
        if (FocusFill > 0) paper.Line(new(0, Height + 9), new(size.X * FocusFill, Height + 9), Palette.Amber, 5);
    }

    protected override void OnFrame()
    {
        // Rounds down to whole steps: 0.33 seconds are 0.275 of a cycle, or 6.6 steps, which gives
        // 6 / 24 = 0.25.
        if (effect != NotificationEffectType.None)
            Set(ref phase, MathF.Floor((float)(Clock.UnscaledNow / EffectSeconds % 1) * EffectFrames) / EffectFrames);
    }
}
