/*
 * Checks that ModuleManager passes the entities of a manager on to the modules that can take them.
 * The Crowd raises added and removed events for an Officer, and three Modules with different type
 * arguments write what they hear into one shared list. The same matching is then asked for
 * directly through IModuleSorter.
 */
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;
using Halyard.Game.Common.Modules;

namespace Halyard.Game.Tests.Common;

public class ModuleTests
{
    private class Person;

    private sealed class Officer : Person;

    [Singleton]
    private sealed class Crowd : Component, IModularEntityManager<Officer>
    {
        public EventController<ModularEntityManagerEvent, ModularEntityManagerEventInfo<Officer>> Events { get; } = new();
    }

    /// <summary>
    /// The type argument alone decides what a module is told; the name only marks its lines in the
    /// shared list.
    /// </summary>
    [Singleton]
    private sealed class Module<T>(string name, List<string> told) : Component, IEntityManagerModule<T>
    {
        public void AddEntity(T entity) => told.Add($"{name} +");

        public void RemoveEntity(T entity) => told.Add($"{name} -");
    }

    [Fact]
    public void Modules_follow_the_entities_of_their_type()
    {
        using var test = new TestWorld();
        var told = new List<string>();
        var context = test.Begin(scene =>
        {
            var managers = scene.AddObject("Managers");
            managers.Add(new Module<string>("texts", told));
            managers.Add(new Module<Officer>("police", told));
            managers.Add(new Module<Person>("kicks", told));
            managers.Add<Crowd>();
            managers.Add<ModuleManager>();
        });
        var crowd = context.GetBean<Crowd>();
        crowd.Events.RaiseEvent<EntityControlAddedEvent>(new(new()));
        crowd.Events.RaiseEvent<EntityControlRemovedEvent>(new(new()));
        // An Officer is a Person, so the module for the base class hears of it too, while the one
        // for strings stays silent.
        Assert.Equal(["police +", "kicks +", "police -", "kicks -"], told);

        var sorter = context.GetBean<IModuleSorter>();
        Assert.NotNull(sorter.GetModule<Module<Person>>(crowd));
        Assert.Null(sorter.GetModule<Module<string>>(crowd));
        // This Crowd was never part of the scene, so no modules were sorted for it, although its
        // type fits.
        Assert.Null(sorter.GetModule<Module<Person>>(new Crowd()));
    }
}
