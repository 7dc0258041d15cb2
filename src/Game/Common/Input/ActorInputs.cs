using System.Numerics;

namespace Halyard.Game.Common.Input;

/// <summary>The input subscriptions of one control mode, all removed at once when it ends.</summary>
public sealed class ActorInputs(IInputManager inputManager)
{
    /// <summary>Dead zone of a stick.</summary>
    private const float LeastInput = 0.01f;

    private readonly List<(InputType Type, Action<float> Handler)> subscriptions = [];
    private readonly HashSet<InputType> held = [];
    private readonly Dictionary<InputType, float> axes = [];
    private Vector2 move;

    /// <summary>Movement input to the right and ahead, from -1 to 1.</summary>
    public Vector2 Move => move;

    public bool IsHeld(InputType type) => held.Contains(type);

    public float Axis(InputType type) => axes.GetValueOrDefault(type);

    /// <summary>Keeps <see cref="Axis"/> up to date for a command.</summary>
    public void FollowAxis(InputType type) => Subscribe(type, value => axes[type] = WithoutTremble(value), withLastValue: true);

    /// <summary>Keeps <see cref="Move"/> up to date, including keys that are down already.</summary>
    public void FollowMove()
    {
        Subscribe(InputType.HorizontalMove, value => move.X = WithoutTremble(value), withLastValue: true);
        Subscribe(InputType.VerticalMove, value => move.Y = WithoutTremble(value), withLastValue: true);
    }

    /// <summary>Keeps <see cref="IsHeld"/> up to date for a command.</summary>
    /// <param name="evenIfDownAlready">Else it takes a new press.</param>
    public void FollowButton(InputType type, bool evenIfDownAlready = false) => Subscribe(type, value =>
    {
        if (value == 1) held.Add(type);
        else held.Remove(type);
    }, evenIfDownAlready);

    /// <summary>Subscribes to presses only; else the release of the key that ended a mode would start it again.</summary>
    public void OnPress(InputType type, Action action) => Subscribe(type, value =>
    {
        if (value == 1) action();
    }, withLastValue: false);

    /// <summary>Tells every new value of a command.</summary>
    public void OnChange(InputType type, Action<float> action, bool withLastValue = false) => Subscribe(type, action, withLastValue);

    /// <summary>Resets held input, until it is pressed again.</summary>
    public void LetGo()
    {
        move = Vector2.Zero;
        held.Clear();
        axes.Clear();
    }

    public void StopListening()
    {
        foreach (var (type, handler) in subscriptions) inputManager.UnsubscribeFromInputEvent(type, handler);
        subscriptions.Clear();
        LetGo();
    }

    private static float WithoutTremble(float value) => MathF.Abs(value) < LeastInput ? 0 : value;

    private void Subscribe(InputType type, Action<float> handler, bool withLastValue)
        => subscriptions.Add((type, inputManager.SubscribeToInputEvent(type, handler, withLastValue)));
}
