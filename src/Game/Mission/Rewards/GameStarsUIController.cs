/*
 * Counts a score up and lights its stars one after another on unscaled time. Opening notes the
 * start time, and each frame works out from the time elapsed what the view shows. Score,
 * ActivateStars and IsTimerQuest are read afresh each frame, so they can be set after opening.
 * Closing raises CloseGameStarsViewEvent for whoever waits for the end.
 */
using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;
using Halyard.Game.Global.Interface.Views;
using Halyard.Game.Mission.Hud;

namespace Halyard.Game.Mission.Rewards;

public abstract class CloseGameStarsViewEvent : BaseEvent;

public readonly record struct GameStarsViewEventParameters;

/// <summary>Animates a score and its stars. Set the result right after opening the view.</summary>
public interface IGameStarsUIController : IUIController, IEventController<CloseGameStarsViewEvent, GameStarsViewEventParameters>
{
    int Score { get; set; }

    int ActivateStars { get; set; }

    /// <summary>Whether the score is seconds.</summary>
    bool IsTimerQuest { get; set; }
}

public sealed class GameStarsUIController : PausingUIController, IGameStarsUIController
{
    private const double ActivateDelayTime = 0.2, ScoreShowTime = 1;

    private readonly EventController<CloseGameStarsViewEvent, GameStarsViewEventParameters> eventController = new();

    [Inject] private IGameStarsView view = null!;

    private double scoreStartTime;

    public int Score { get; set; }

    public int ActivateStars { get; set; }

    public bool IsTimerQuest { get; set; }

    EventController<CloseGameStarsViewEvent, GameStarsViewEventParameters> IEventController<CloseGameStarsViewEvent, GameStarsViewEventParameters>.Events
        => eventController;

    public override void OnOpen()
    {
        base.OnOpen();
        scoreStartTime = Clock.UnscaledNow;
        // Draws at once from zero elapsed time, which clears the stars and score of the last
        // result.
        OnFrame();
    }

    public override void OnClose()
    {
        if (!IsOpened) return;
        base.OnClose();
        eventController.RaiseEvent<CloseGameStarsViewEvent>(default);
    }

    protected override void OnFrame()
    {
        double seconds = Clock.UnscaledNow - scoreStartTime;
        // Stars light at 0.2, 0.4 and 0.6 seconds; with ActivateStars at 2, the third stays dark.
        for (int star = 0; star < view.StarCount; star++) view.SetActiveResultStar(star, star < ActivateStars && seconds > (star + 1) * ActivateDelayTime);
        // A score of 500 reads 250 after half a second, and Math.Min holds it at 500 after the
        // full one.
        view.ShowResult((int)(Score * Math.Min(1, seconds / ScoreShowTime)), IsTimerQuest);
    }
}
