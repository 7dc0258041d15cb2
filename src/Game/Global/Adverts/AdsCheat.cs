using Halyard.Engine.Development;
using Halyard.Game.Common.Cheats;

namespace Halyard.Game.Global.Adverts;

internal sealed class AdsCheat() : Cheat("adverts", ": starts the advert service without its wait")
{
    protected override string Do(CommandWords words)
    {
        Find<IAdsManager>().SkipInitializationTimer();
        return "";
    }
}
