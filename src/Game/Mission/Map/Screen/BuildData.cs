using Halyard.Engine.Interface;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Input;
using Halyard.Game.Common.Version;
using Halyard.Game.Global.Interface.Look;

namespace Halyard.Game.Mission.Map.Screen;

/// <summary>
/// A hidden line at the top that shows the build, for whoever reports a fault. It appears once the map was scrolled to the right six times in a row,
/// without a step up in between, and stays for the rest of the mission.
/// </summary>
public sealed class BuildData : Component, IBean, IPostResolved
{
    private const int Order = 1000;

    /// <summary>More than so many steps to the right show the line; a step up of more than a touch begins the count anew.</summary>
    private const float StepsToShow = 5, StepUp = 0.003f;

    /// <summary>Seconds without a step after which the count begins anew, or it would grow with every look at the map.</summary>
    private const float LongestPause = 3;

    [Inject] private IInputManager inputManager = null!;
    private Label line = null!;
    private float steps, last;
    private double lastStepAt;

    public static void AddTo(SceneObject holder)
    {
        holder.Add(new Rectangle());
        holder.Add(new Canvas { Order = Order });
        var line = holder.AddLabel("BuildLine", "", Letters.Lead, Palette.Red);
        line.Hem = Metrics.Hem;
        Sewing.AreaOf(line).Place(Spot.UpperLeft, 10, 10, 1000, 40);
        holder.Add(new BuildData { line = line });
    }

    public void PostResolved()
    {
        inputManager.SubscribeToInputEvent(InputType.HorizontalScrollMap, RightInput, callWithLastInput: false);
        inputManager.SubscribeToInputEvent(InputType.VerticalScrollMap, Abort, callWithLastInput: false);
    }

    private void Abort(float value)
    {
        if (value > StepUp) steps = 0;
    }

    private void RightInput(float value)
    {
        if (Clock.RealNow - lastStepAt > LongestPause) steps = 0;
        lastStepAt = Clock.RealNow;
        // A stick tells every value on its way: one push is one step.
        float start = value * last > 0 ? last : 0;
        if (MathF.Abs(value) > MathF.Abs(start)) steps += value - start;
        last = value;
        if (steps > StepsToShow) line.Text = $"{BuildInfo.Read()}Halyard {BuildVersion.Number}";
    }
}
