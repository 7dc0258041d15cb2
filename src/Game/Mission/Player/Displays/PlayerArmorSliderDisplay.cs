using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;
using Halyard.Game.Mission.Player.Events;

namespace Halyard.Game.Mission.Player.Displays;

public sealed class PlayerArmorSliderDisplay : Component, IPostResolved
{
    [Inject] private IPlayerManager playerManager = null!;
    private VitalBar bar = null!;
    private Visitor visitor = null!;

    public void PostResolved()
    {
        (bar, visitor) = (Object.Get<VitalBar>(), Object.Get<Visitor>());
        Show(playerManager.GetPlayerArmor());
        playerManager.AddListener<PlayerArmorChangeEvent>(news => Show(news.ArmorParametrs.CurrentArmor), EventContextType.Scene);
    }

    private void Show(float armor)
    {
        bar.Share = armor / playerManager.GetPlayerMaxArmor();
        if (armor > 0) visitor.Stay();
        else visitor.Leave();
    }
}
