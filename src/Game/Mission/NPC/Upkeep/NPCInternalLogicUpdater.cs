using Halyard.Engine.Time;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Timing;

namespace Halyard.Game.Mission.NPC.Upkeep;

/// <summary>A task that only updates what is shown of people, once a frame.</summary>
internal interface IUpdatableLogic : ISubBean
{
    void Update(NPCRegistry people);
}

/// <summary>A task that changes people, once a physics step.</summary>
internal interface IFixedUpdatableLogic : ISubBean
{
    void FixedUpdate(NPCRegistry people, Clock clock);
}

/// <summary>A task that runs at an interval, for the first time one interval after the mission began.</summary>
internal abstract class PeriodicLogic(float periodInSeconds) : IFixedUpdatableLogic
{
    private TimeScaledTimer? timer;

    public void FixedUpdate(NPCRegistry people, Clock clock)
    {
        timer ??= new(clock, periodInSeconds);
        if (!timer.IsTimeToAction()) return;
        timer.ResetTime();
        Run(people, clock);
    }

    protected abstract void Run(NPCRegistry people, Clock clock);
}

/// <summary>Runs the recurring tasks for all people, in a fixed order.</summary>
internal sealed class NPCInternalLogicUpdater : ISubBean, IPostInject
{
    [Inject] private BindoraContext context = null!;
    [Inject] private NPCRegistry registry = null!;

    private readonly IFixedUpdatableLogic[] fixedUpdatableLogics =
    [
        new NpcInInactiveSectorRemover(),
        new NonRagdollRemover(),
        new RagdollRemover(),
        new LeftBehindRemover(),
        new CrazyNpcToPedestrianConverter(),
        new NPCControllerUpdater(),
        new NPCBehaviorUpdater(),
        new PanicCries(),
        new NPCRagdollControllerUpdater(),
        new EquilibriumRegenerationUpdater(),
        new InvisibleGuardNPCRemover(),
        new NPCWaterCheck(),
    ];

    private readonly IUpdatableLogic[] updatableLogics =
        [new FakeShadowUpdater(), new NPCIconDrawer(), new NPCHealthBarDrawer(), new OutFrustumTimeAndDistanceUpdater()];

    public void PostInject()
    {
        foreach (var logic in fixedUpdatableLogics) context.InjectDependenciesTo(logic);
        foreach (var logic in updatableLogics) context.InjectDependenciesTo(logic);
    }

    public void FixedUpdate()
    {
        foreach (var logic in fixedUpdatableLogics) logic.FixedUpdate(registry, registry.Clock);
    }

    public void Update()
    {
        foreach (var logic in updatableLogics) logic.Update(registry);
    }
}
