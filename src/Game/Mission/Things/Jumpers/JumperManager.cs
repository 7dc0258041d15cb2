/*
 * Shows pads as their sectors come and go, and turns a contact with one into a throw. A pad
 * reports the collider to JumperTriggerEnter, which pushes an ownerless body itself and otherwise
 * hands the push to the manager dialled for the owner's id. The ids thrown lately stay in
 * lastEnteredIDs until OnStep drops them. A pad is on only while both its sector and
 * AllObjectsEnable allow it.
 */
using Halyard.Engine.Physics;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;
using Halyard.Game.Common.Ids;
using Halyard.Game.Content;
using Halyard.Game.Global.Effects;
using Halyard.Game.Global.Sound;
using Halyard.Game.Global.Statistics;
using Halyard.Game.Mission.Dialing;
using Halyard.Game.Mission.Location.Placed;
using Halyard.Game.Mission.Location.Sectors;
using Halyard.Game.Mission.NPC;
using Halyard.Game.Mission.Player;

namespace Halyard.Game.Mission.Things.Jumpers;

public sealed class JumperManager : HelperManager<SimpleJumper>, IJumperManager
{
    /// <summary>Seconds in which no pad throws the same object again.</summary>
    private const float ForceCooldownForID = 0.5f;

    /// <summary>
    /// Time of the last throw by id. The presence of an entry is what blocks a new throw; the time
    /// only decides when OnStep removes it.
    /// </summary>
    private readonly Dictionary<int, double> lastEnteredIDs = new(5);
    private readonly List<SimpleJumper> inSectors = [];

    [Inject] private ISectorManager sectors = null!;
    [Inject] private IUniversalDialer universalDialer = null!;
    [Inject] private IVFXManager vfxManager = null!;
    [Inject] private ISoundManager soundManager = null!;
    [Inject] private IGameStatisticsManager gameStatisticsManager = null!;
    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private INPCManager npcManager = null!;

    public bool AllObjectsEnable
    {
        get;
        set
        {
            field = value;
            // Pads outside the active sectors are left alone, as they read the new value when
            // their sector is activated.
            foreach (var jumper in ActiveObjects) jumper.ToggleJumper(value);
        }
    } = true;

    public override void PostResolved()
    {
        base.PostResolved();
        sectors.AddListener<SectorActivateEvent>(news => Toggle(news.ReadOnlySectors, AllObjectsEnable), EventContextType.Scene);
        sectors.AddListener<SectorDeactivateEvent>(news => Toggle(news.ReadOnlySectors, false), EventContextType.Scene);
    }

    public void JumperTriggerEnter(SimpleJumper jumper, Collider col)
    {
        var push = jumper.GetForceDirection() * jumper.ForceMultiplier;
        int id = RuntimeIDUtils.OwnerOf(col);
        if (id == RuntimeIDUtils.UndefinedID)
        {
            // Loose bodies have no id and so no cooldown. A collider without a body can't be
            // pushed, and makes no sound either.
            if (col.Body is not { } body) return;
            body.Push(push, ForceMode.VelocityChange);
        }
        else
        {
            // TryAdd both tests and starts the cooldown: an id thrown at 10.0 is refused until a
            // step at 10.5 or later has removed it. Transformers are turned away first and leave
            // no entry.
            if (npcManager.IsNpcTransformer(id) || !lastEnteredIDs.TryAdd(id, Clock.Now)) return;
            universalDialer.Dial<IJumperReactableManager>(id).ApplyJumperForce(id, push);
            if (playerManager.IsHeroOrHisVehicle(id))
                gameStatisticsManager.SendSimpleEvent(GameStatisticsType.UseJumper, 1);
        }
        soundManager.Play(jumper.JumpSound, jumper.Transform.Position, 0);
    }

    internal void Adopt(SimpleJumper jumper, bool isOn)
    {
        // Must come before the toggle, which needs the effect manager to start the pad's effect.
        jumper.Init(this, vfxManager);
        jumper.ToggleJumper(isOn && AllObjectsEnable);
    }

    protected override void UpdateSectorContainersHandler()
    {
        foreach (var jumper in AllObjects) Adopt(jumper, ObjectIsActivated(jumper));
    }

    protected override void OnStep()
    {
        foreach (var (id, enteredTime) in lastEnteredIDs)
            if (Clock.Now - enteredTime >= ForceCooldownForID) lastEnteredIDs.Remove(id);
    }

    private void Toggle(IReadOnlyList<int> changed, bool status)
    {
        GetObjectsInSectors(changed, inSectors);
        foreach (var jumper in inSectors) jumper.ToggleJumper(status);
    }
}
