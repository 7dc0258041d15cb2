using Halyard.City.Look;
using Halyard.City.Storage;
using Halyard.Engine.Content;

namespace Halyard.Game.Global.Shop.Preview;

/// <summary>The shop signs of the preview street, which are those of the city's plan. A worker reads it, since it is long.</summary>
internal sealed class StreetSigns
{
    private Task<ShopSigns>? reading;

    public Task<ShopSigns> Read(ContentFolder content)
        => reading ??= Task.Run(() => new ShopSigns(CityStore.ReadPlan(content)));
}
