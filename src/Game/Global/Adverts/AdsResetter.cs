using Halyard.Engine.Interface;
using Halyard.Engine.Objects;
using Halyard.Game.Global.Interface.Look;
using Halyard.Game.Global.Services;

namespace Halyard.Game.Global.Adverts;

/// <summary>Covers the game while the network shows an advert, and offers a way back if the network does not answer.</summary>
public sealed class AdsResetter : ModalScreen
{
    public const float WaitForTapDelay = 5;

    /// <summary>Seconds that the network has for its result after an advert has closed. A key pressed just then must not cost the reward.</summary>
    private const float AnswerTime = 1;

    private SceneObject loadingText = null!, tapButton = null!;
    private Action? onTap;
    private float uncoveredAt;

    public static void AddTo(SceneObject canvas)
    {
        var cover = AddCover(canvas, "AdvertCover");
        var resetter = cover.Add(new AdsResetter());
        resetter.loadingText = cover.AddLabel("Loading", "One moment", Letters.Heading, Palette.InkQuiet, align: TextAlign.Centre).Object;
        resetter.loadingText.Get<Rectangle>().Place(Spot.Middle, 0, 0, 1200, 64);
        resetter.tapButton = cover.AddButton("GiveUp", "Back", resetter.OnTap, Weight.Main).Object;
        resetter.tapButton.Get<Rectangle>().Place(Spot.Middle, 0, 0, 320, Metrics.ButtonHeight);
    }

    /// <param name="action">Runs if the player gives up waiting.</param>
    public void Show(Action action)
    {
        (onTap, uncoveredAt) = (action, 0);
        loadingText.IsActive = tapButton.IsActive = false;
        SetShown(true);
    }

    public void Hide()
    {
        onTap = null;
        SetShown(false);
    }

    protected override void OnFrame()
    {
        if (!IsOnTop) uncoveredAt = SecondsShown;
        bool isOverdue = SecondsShown - uncoveredAt >= AnswerTime, mayGiveUp = isOverdue && SecondsShown >= WaitForTapDelay;
        (loadingText.IsActive, tapButton.IsActive) = (isOverdue && !mayGiveUp, mayGiveUp);
        if (mayGiveUp && WasBackPressed) OnTap();
    }

    private void OnTap()
    {
        (var action, onTap) = (onTap, null);
        action?.Invoke();
    }
}
