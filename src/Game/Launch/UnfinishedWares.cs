using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Content;
using Halyard.Game.Global.Composition;
using Halyard.Game.Global.Shop;
using Halyard.Game.Mission.Moves;
using Halyard.Game.Mission.Things;

namespace Halyard.Game.Launch;

/// <summary>
/// Keeps off sale whatever needs a service that only has a stand-in so far. Each line lifts itself once a real class implements its service.
/// </summary>
internal sealed class UnfinishedWares : Subject
{
    private static readonly (Type Service, Func<ShopItemInfo, bool> Needs)[] Waiting =
    [
        (typeof(IParachutePlayerActor), item => item is ParachuteSupportInfo),
        (typeof(IFlyPlayerActor), item => item is JetpackSupportInfo),
        (typeof(ISkateboardPlayerActor), item => item is SkateBoardInfo),
        (typeof(IVoidZoneManager), item => item.GetName() is "Weapon/Launcher/VoidEmitter" or "Weapon/Throw/Molotov" or "Weapon/Throw/FreezeGrenade"
            or "Weapon/Throw/DanceGrenade" or "Weapon/Throw/Snowball"),
    ];

    public override void AddTo(GameSetup game) => game.Services.Add(new Rule());

    private static bool IsBuilt(Type service) => service.Assembly.GetTypes()
        .Any(type => type is { IsClass: true, IsAbstract: false, IsPublic: true } && type.IsAssignableTo(service)
            && !type.IsAssignableTo(typeof(IStandIn)));

    private sealed class Rule : Component, ISaleRule
    {
        [Inject] private IDatabaseManager databaseManager = null!;

        private List<Func<ShopItemInfo, bool>> Unbuilt => field ??= [.. Waiting.Where(line => !IsBuilt(line.Service)).Select(line => line.Needs)];

        /// <summary>A vehicle or form without a model is not built either, and a set is as finished as its parts.</summary>
        public bool Withholds(ShopItemInfo item) => Unbuilt.Exists(needs => needs(item)) || item switch
        {
            VehicleInfo vehicle => vehicle.Model == "",
            ArchetypeInfo form => databaseManager.GetInfo(form.PlayerModelName).Model == "",
            ArchetypePackShopInfo pack => pack.Archetypes.Any(form => Withholds(form.Name)),
            ComplexItem set => set.ItemList.Any(part => Withholds(part.Name.Name)),
            PackInfo pack => pack.Rewards.Any(reward => Withholds(reward.RewardName.Name)),
            _ => false,
        };

        private bool Withholds(string name) => databaseManager.FindInfo<ShopItemInfo>(name) is { } part && Withholds(part);
    }
}
