/*
 * Lets the cheat "adverts" open the local advert service to newcomers and zero the manager's
 * countdown, so that its next tick starts the service.
 */
using Halyard.Engine.Development;
using Halyard.Game.Common.Cheats;
using Halyard.Game.Global.Adverts.Posters;

namespace Halyard.Game.Global.Adverts;

internal sealed class AdsCheat() : Cheat("adverts", ": starts the advert service without its wait, for newcomers too")
{
    protected override string Do(CommandWords words)
    {
        Find<LocalAdService>().ServesNewcomers = true;
        Find<IAdsManager>().SkipInitializationTimer();
        return "";
    }
}
