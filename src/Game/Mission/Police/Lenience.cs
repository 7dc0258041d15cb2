using System.Numerics;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Ids;
using Halyard.Game.Content;
using Halyard.Game.Mission.Hud;
using Halyard.Game.Mission.Hud.Tips;
using Halyard.Game.Mission.NPC;
using Halyard.Game.Mission.Quest;

namespace Halyard.Game.Mission.Police;

/// <summary>
/// Finds the crimes during a quest after which a player waits for the police: he hurts a passer-by, or shoots about where a constable hears it. What the
/// quest asks of him, or a fight, surprises nobody.
/// </summary>
internal sealed class Lenience(Witnesses witnesses, SelfDefence selfDefence) : ISubBean
{
    [Inject] private INPCManager npcManager = null!;
    [Inject] private IQuestDataAdapter questDataAdapter = null!;
    [Inject] private ICommonGameView commonGameView = null!;

    /// <summary>Tells the player once why a crime of his has no consequences, if he would wait for them.</summary>
    public void Explain(Criminal crime, int victim, Vector3 place, bool isPolice)
    {
        if (isPolice || Surprises(crime, victim, place)) commonGameView.ActivateTip(TipType.Lenience);
    }

    private bool Surprises(Criminal crime, int victim, Vector3 place)
    {
        if (selfDefence.Excuses(crime, victim)) return false;
        return victim == RuntimeIDUtils.UndefinedID
            ? crime == Criminal.RangeHitEmpty && !selfDefence.IsUnderAttack && witnesses.IsNearCops(place, isWanted: false)
            : npcManager.GetFraction(victim) == FractionType.Civilian && !questDataAdapter.IsIDQuestNPC(victim);
    }
}
