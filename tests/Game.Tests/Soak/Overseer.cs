/*
 * Asserts rules that must hold on every frame of a mission: exactly one control mode runs, the
 * watched hero is in order, and no two managers claim the same id for the same capability. The
 * caller invokes Check once a frame, and the costly comparison of ids runs only on some of those
 * calls. Modes and managers are gathered once, in the constructor.
 */
using System.Numerics;
using Halyard.Game.Bindora;
using Halyard.Game.Mission.Actor;
using Halyard.Game.Mission.Dialing;
using Halyard.Game.Tests.Mission.Hero;

namespace Halyard.Game.Tests.Soak;

/// <summary>Watches one mission for what may never happen, whatever the player does.</summary>
internal sealed class Overseer
{
    /// <summary>Frames between two looks at all ids, of which there are many.</summary>
    private const int Rounds = 100;

    private readonly RandomHandsTests.Watch hero;
    private readonly IPlayerActor[] modes;
    private readonly (IDialableManager Manager, Type[] Capabilities)[] owners;
    private readonly Dictionary<(int Id, Type Capability), IDialableManager> ownerOf = [];
    private readonly List<int> found = [];
    private int frames;

    public Overseer(Yard yard, BindoraContext context)
    {
        hero = new(yard);
        modes = [.. context.GetBeans<IPlayerActor>()];
        owners = [.. context.GetBeans<IDialableManager>().Select(owner => (owner, CapabilitiesOf(owner)))];
    }

    public int CutFrames => hero.CutFrames;

    public void Check()
    {
        string[] running = [.. modes.Where(mode => !mode.IsStopped()).Select(mode => mode.Mode)];
        Assert.True(running.Length == 1, $"The running control modes are: {string.Join(", ", running)}");
        hero.Check();
        // The counter is read before it grows, so the first call already counts the owners, and
        // then every hundredth after it.
        if (frames++ % Rounds == 0) CountOwners();
    }

    /// <summary>Two managers may share a thing only if they answer for different deeds.</summary>
    private void CountOwners()
    {
        ownerOf.Clear();
        foreach (var (manager, capabilities) in owners)
        {
            manager.GetIDsInSphereNonAlloc(Vector3.Zero, 1e5f, found);
            // TryAdd runs before the message is built, so the lookup in the message finds an entry
            // whether or not the assertion holds.
            foreach (int id in found)
            foreach (var capability in capabilities)
                Assert.True(ownerOf.TryAdd((id, capability), manager),
                    $"For {capability.Name}, {id} belongs to the {manager.GetType().Name} and to the {ownerOf[(id, capability)].GetType().Name}.");
        }
    }

    /// <summary>
    /// Picks the interfaces that extend IDialableManager, without that one itself. A manager that
    /// has none yields an empty array and is never compared.
    /// </summary>
    private static Type[] CapabilitiesOf(IDialableManager manager)
        => [.. manager.GetType().GetInterfaces().Where(type => type != typeof(IDialableManager) && type.IsAssignableTo(typeof(IDialableManager)))];
}
