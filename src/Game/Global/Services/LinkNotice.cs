/*
 * Turns each LinkOpened event of the world's LocalServices into a log line and a message to the
 * player.
 */
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Global.Interface.Dialogs;
using Halyard.Game.Global.Localization;

namespace Halyard.Game.Global.Services;

/// <summary>Shows the player which link the game would have opened.</summary>
public sealed class LinkNotice : Component, IPostResolved
{
    [Inject] private ILocalizationManager localizationManager = null!;

    public void PostResolved() => World.Companion<LocalServices>().LinkOpened += Tell;

    private void Tell(string link)
    {
        World.Log.Info($"Link not opened: {link}");
        // A context must exist here, but the message view may be missing; then only the log tells
        // of the link.
        var shown = World.Companion<LiveContexts>().Nearest!.FindShownMessageView();
        shown?.OpenWithMessage(localizationManager.Translate(new LocalizationManager.String("Link not opened", [link])));
    }
}
