/*
 * Checks that after ClassReader.ReadAll the lookups of BeanClass and CallbackFinder allocate
 * nothing for any concrete component class of the game.
 */
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Mission.Crowd;

namespace Halyard.Game.Tests.Bindora;

public sealed class ClassReaderTests
{
    [Fact]
    public void The_first_object_of_a_class_needs_no_reflection()
    {
        // All of them, since other tests have made objects of most.
        var types = typeof(ClassReader).Assembly.GetTypes()
            .Where(type => type.IsSubclassOf(typeof(Component)) && type is { IsAbstract: false, ContainsGenericParameters: false }).ToArray();
        ClassReader.ReadAll();
        // The list of types is already an array here, so that only the lookups count. The counter
        // covers this thread alone.
        long before = GC.GetAllocatedBytesForCurrentThread();
        foreach (var type in types)
        {
            BeanClass.Of(type);
            CallbackFinder.Of(type);
        }
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
        Assert.Equal(Callbacks.Step | Callbacks.Frame, CallbackFinder.Of(typeof(PedestrianManager)));
    }
}
