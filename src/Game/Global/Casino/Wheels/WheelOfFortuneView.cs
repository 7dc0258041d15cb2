using Halyard.Engine.Interface;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Global.Interface.Look;
using Halyard.Game.Global.Interface.Views;
using Halyard.Game.Global.Rewards.PopUp;
using Halyard.Game.Global.Sound;

namespace Halyard.Game.Global.Casino.Wheels;

public enum WheelState { Prepared = 0, Running = 1, Broken = 2, Stopped = 3 }

/// <summary>
/// The base of both wheels' screens: states, buttons and animation. The position is counted in segments and follows unscaled time, so a spin takes
/// equally long at every frame rate and brakes smoothly.
/// </summary>
public abstract class WheelOfFortuneView : BaseView, IWheelOfFortuneView, IBackButtonListener
{
    /// <summary>Seconds until the wheel can be stopped, and until it has its full speed.</summary>
    private const float TimeoutAfterPrepare = 2, RunUpSeconds = 0.8f;
    private const float LeastTickGap = 0.055f;

    [Inject] private ISoundManager soundManager = null!;

    private PushButton stopButton = null!, claimButton = null!, doubleButton = null!;
    private WinEffect winEffect = null!;
    private float time, from, to, brakeSeconds;
    private double lastTick;

    public WheelState CurrentState { get; private set; }

    /// <summary>Position of the pointer in segments: the whole part is an index, and a half is its middle.</summary>
    public float Position { get; private set; } = 0.5f;

    public WheelItemData[] ItemsData { get; private set; } = [];

    /// <summary>The segment at the pointer.</summary>
    public WheelItemData ItemAtPointer => ItemAt((int)Position);

    protected int CurrentId { get; private set; } = -1;
    protected PushButton StartButton { get; private set; } = null!;
    protected abstract IWheelOfFortuneManager Manager { get; }

    /// <summary>The button that has the focus before a spin.</summary>
    protected virtual PushButton FirstChoice => StartButton;

    protected abstract string DoublePlacement { get; }

    /// <summary>Top speed in segments a second.</summary>
    protected abstract float MaximumSpeed { get; }

    public override ViewType GetViewType() => ViewType.PopUp;

    public abstract int GetItemsSize();

    public abstract void BackButtonClicked(bool isSceneContext);

    public void SetItems(WheelItemData[] items) => ItemsData = items;

    /// <summary>The segment at an index, wrapping around.</summary>
    public virtual WheelItemData ItemAt(int cell) => ItemsData[(cell % ItemsData.Length + ItemsData.Length) % ItemsData.Length];

    public virtual void Open(int id)
    {
        (CurrentId, Position) = (id, Position % ItemsData.Length);
        winEffect.Stop();
        Open();
        Enter(WheelState.Prepared);
    }

    public void RunWheel()
    {
        if (CurrentState != WheelState.Prepared) return;
        from = Position;
        Enter(WheelState.Running);
    }

    public void StopWheel()
    {
        if (CurrentState != WheelState.Running) return;
        (from, to) = (Position, ChooseLanding(Position + MaximumSpeed));
        // A cubic curve that starts at three times its mean speed takes over from the running wheel without a jerk.
        brakeSeconds = 3 * (to - from) / MaximumSpeed;
        Enter(WheelState.Broken);
    }

    /// <summary>A stop position on the prize, not before the nearest possible one.</summary>
    protected abstract float ChooseLanding(float nearest);

    /// <summary>Stops the wheel on its prize at once.</summary>
    protected void StandOnPrize()
    {
        Position = ChooseLanding(0);
        Enter(WheelState.Stopped);
    }

    protected void Claim(bool doubleReward) => Manager.GetReward(doubleReward, DoublePlacement);

    /// <summary>Updates the buttons for the present state.</summary>
    protected virtual void SetButtons()
    {
        StartButton.Object.IsActive = CurrentState == WheelState.Prepared;
        stopButton.Object.IsActive = CurrentState == WheelState.Running && time >= TimeoutAfterPrepare;
        claimButton.Object.IsActive = CurrentState == WheelState.Stopped;
        doubleButton.Object.IsActive = CurrentState == WheelState.Stopped && Manager.IsRewardReady();
    }

    /// <param name="buttons">A line or a column.</param>
    /// <param name="fountain">Where the win effect starts.</param>
    protected void Build(SceneObject screen, SceneObject buttons, Rectangle fountain)
    {
        StartButton = AddButton("Spin", "Casino/Spin", () => Manager.StartWheel());
        stopButton = AddButton("Stop", "Casino/Stop", StopWheel);
        claimButton = AddButton("Claim", "Claim", () => Claim(false)).Shining();
        doubleButton = buttons.AddDoubleButton(() => Claim(true));
        winEffect = fountain.Object.Add(new WinEffect());
        screen.Add(this);
        screen.Add(new FocusScope());

        PushButton AddButton(string name, string key, Action click)
        {
            var button = buttons.AddButton(name, key, click, Weight.Main);
            button.Area.Size = new(520, 72);
            return button;
        }
    }

    protected override void OnFrame()
    {
        if (CurrentState is WheelState.Prepared or WheelState.Stopped) return;
        // An advert lies over the wheel, and the player would miss the spin.
        if (World.Interface.Focus.Modal != null) return;
        time += Clock.UnscaledDelta;
        if (CurrentState == WheelState.Running)
        {
            float runUp = Math.Min(time, RunUpSeconds);
            MoveTo(from + MaximumSpeed * (runUp * runUp / (2 * RunUpSeconds) + time - runUp));
            if (time >= TimeoutAfterPrepare && !stopButton.Object.IsActive) SetButtons();
            return;
        }

        MoveTo(float.Lerp(from, to, 1 - MathF.Pow(1 - Math.Min(1, time / brakeSeconds), 3)));
        if (time < brakeSeconds) return;
        Manager.StopFortuneWheel();
        Enter(WheelState.Stopped);
        winEffect.Play();
        soundManager.PlayOneShotUI(CasinoSounds.CoinWin);
    }

    private void MoveTo(float position)
    {
        if ((int)position != (int)Position && Clock.UnscaledNow - lastTick >= LeastTickGap)
        {
            lastTick = Clock.UnscaledNow;
            soundManager.PlayOneShotUI(CasinoSounds.WheelTick);
        }

        Position = position;
        Sewing.AreaOf(this).Canvas?.Repaint();
    }

    private void Enter(WheelState state)
    {
        (CurrentState, time) = (state, 0);
        SetButtons();
        Sewing.AreaOf(this).Changed();
        // Its buttons may not take the focus yet; then the scope gives it to them later.
        var (scope, choice) = (Object.Get<FocusScope>(), state == WheelState.Stopped ? claimButton : FirstChoice);
        (scope.First, scope.Last) = (choice, null);
        choice.TakeFocus();
    }
}
