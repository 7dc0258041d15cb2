/*
 * Gives props the services they call and a stock of presenters to reuse. PDOManager builds it in
 * its constructor and injects it in PostResolved, so the services are null until then; SetUpPDO
 * hands it to each prop.
 */
using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Game.Bindora;
using Halyard.Game.Content;
using Halyard.Game.Global.Effects;
using Halyard.Game.Global.Sound;
using Halyard.Game.Mission.Dialing;
using Halyard.Game.Mission.Player;
using Halyard.Game.Mission.Weapon;

namespace Halyard.Game.Mission.Things.Props;

/// <summary>Services shared by all props, and their pooled presenters.</summary>
internal sealed class PDOLinks(PDOManager receiver) : ISubBean
{
    /// <summary>
    /// Refilled by each Play, so name, position and direction are all set before it is emitted.
    /// </summary>
    private readonly SimpleDirectedVFXParameters effect = new();

    // More fences can stand around the hero than the common pools hold of one thing.
    private readonly Stack<PDOPresenter> spare = [];

    [Inject] private IUniversalDialer dialer = null!;
    [Inject] private IDatabaseManager database = null!;
    [Inject] private IExplosionManager explosions = null!;
    [Inject] private IVFXManager effects = null!;
    [Inject] private ISoundManager sounds = null!;
    [Inject] private IPickupManager pickups = null!;
    [Inject] private IPlayerManager player = null!;

    public PDOManager Receiver => receiver;
    public IUniversalDialer Dialer => dialer;
    public IDatabaseManager Database => database;
    public IExplosionManager Explosions => explosions;
    public IVFXManager Effects => effects;
    public ISoundManager Sounds => sounds;
    public IPickupManager Pickups => pickups;
    public IPlayerManager Player => player;
    /// <summary>
    /// Created on first read, not while the manager is still being constructed, then shared by the
    /// props.
    /// </summary>
    public RandomSource Random => field ??= receiver.World.RandomFor("Props");

    public void Play(string effectName, string sound, Vector3 position, Vector3 direction)
    {
        effect.Set(effectName);
        effect.Set(position, direction);
        effects.EmitEffect(effect);
        sounds.Play(sound, position, 0);
    }

    /// <summary>
    /// Creates only when no spare is left: with one spare, three calls create two. The presenter
    /// comes inactive until Setup.
    /// </summary>
    public PDOPresenter Take() => spare.TryPop(out var presenter) ? presenter : PDOPresenter.Create(receiver.Object.Scene);

    public void Return(PDOPresenter presenter)
    {
        // Setup switches off neither body nor model, so without this the next prop would start
        // with them enabled. Return a presenter once only, or two props would share it.
        presenter.Release();
        spare.Push(presenter);
    }
}
