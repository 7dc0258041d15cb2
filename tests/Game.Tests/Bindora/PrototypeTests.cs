/*
 * Checks the life of prototype beans: made from templates under a master, injected from their own
 * surroundings outwards, returned to a pool and used again. Board builds a context with a Captain
 * as singleton and the Sailor template as its registered prototype. The crew classes note in Told
 * when they are resolved, returned or told of a loss, and the tests read the order of events from
 * it. The last test covers a context that fills missing beans with mocks.
 */
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;

namespace Halyard.Game.Tests.Bindora;

public class PrototypeTests
{
    private interface ICrew : IBean;

    private class Sailor : Component, ICrew, IPostResolved, IPreReturned, IKnowALoss
    {
        [Inject] public readonly ICrew Nearest = null!;
        [Inject] public readonly ICrew[] Everybody = null!;

        public List<string> Told { get; } = [];

        public void PostResolved() => Told.Add("resolved");

        public void PreReturned() => Told.Add("returned");

        public void KnowALoss(SceneObject lossGameObject, IBean lossBean) => Told.Add($"lost {lossGameObject.Name}");
    }

    private sealed class Mate : Sailor;

    [Singleton]
    private sealed class Captain : Sailor;

    private static readonly Template SailorTemplate = new("Sailor", sailor => sailor.Add<Sailor>());
    /// <summary>
    /// The bean sits on a child, so the tests also cover a bean whose own game object, the root of
    /// the copy, is not the object that holds it.
    /// </summary>
    private static readonly Template MateTemplate = new("Mate", mate => mate.AddChild("Body").Add<Mate>());

    private static SceneContext Board(TestWorld test)
        => test.Begin(scene => scene.AddObject("Captain").Add<Captain>(), new() { PrototypeBeanPrefabs = { SailorTemplate } });

    [Fact]
    public void Copies_see_themselves_then_their_masters_and_go_back_together()
    {
        using var test = new TestWorld();
        var context = Board(test);
        var captain = context.GetBean<Captain>();
        var sailor = context.CreatePrototype<Sailor>(captain)!;
        var mate = context.CreatePrototypeFromPrefab<Mate>(MateTemplate, sailor, sailor.Object, new(1, 2, 3))!;
        // Injection looks from the bean towards its masters and never down, so the captain sees
        // only himself and the mate sees all three. FarBean and FarBeans look the other way, from
        // a master to its copies.
        Assert.Equal([captain], captain.Everybody);
        Assert.Equal([sailor, captain], sailor.Everybody);
        Assert.Equal([mate, sailor, captain], mate.Everybody);
        Assert.Same(mate, mate.Nearest);
        Assert.Equal(new(1, 2, 3), mate.Transform.Position);
        Assert.Same(MateTemplate, context.PrefabOf(context.GetOwnGameObject(mate)));
        Assert.Same(mate, context.FarBean<Mate>(sailor));
        Assert.Equal([sailor, mate], context.FarBeans<ICrew>(sailor));
        Assert.Contains("\t\tMate(Clone) (id = ", context.DebugContext());

        context.MakeBeanKnowALoss(captain, sailor);
        context.MakeBeanKnowALoss(captain, mate);
        // Returning the sailor returns the mate below him first, hence the order of the two
        // losses. The mate loses his injected fields, and a second return of him gives false.
        Assert.True(context.ReturnBean(sailor));
        Assert.Equal(["resolved", "lost Mate(Clone)", "lost Sailor(Clone)"], captain.Told);
        Assert.Equal(["resolved", "returned"], mate.Told);
        Assert.Null(mate.Nearest);
        Assert.False(context.ReturnBean(mate));
        Assert.Null(context.GetOwnGameObject(mate));
        Assert.Empty(context.FarBeans<Mate>());

        // The pool hands out the same object again. Its next return tells the captain nothing,
        // because a request to know of a loss ends with the use it was made for.
        Assert.Same(sailor, context.CreatePrototype<Sailor>());
        Assert.True(context.ReturnBean(sailor));
        Assert.Equal(3, captain.Told.Count);
    }

    [Fact]
    public void A_delayed_return_ends_only_the_use_it_was_meant_for_and_the_pool_has_an_end()
    {
        using var test = new TestWorld();
        var context = Board(test);
        var sailor = context.CreatePrototype<Sailor>()!;
        context.ReturnBeanWithDelay(sailor, 1);
        context.ReturnBean(sailor);
        Assert.Same(sailor, context.CreatePrototype<Sailor>());
        // Runs past the delay of 1 second. The pending return belonged to the earlier use, so the
        // sailor taken out again must stay.
        test.World.Run(2);
        Assert.NotNull(context.GetOwnGameObject(sailor));
        context.ReturnBeanWithDelay(sailor, 1);
        test.World.Run(2);
        Assert.Null(context.GetOwnGameObject(sailor));

        // A hundred copies can be in use at once; the next request gives null and does not throw.
        for (int i = 0; i < 100; i++) Assert.NotNull(context.CreatePrototype<Sailor>());
        Assert.Null(context.CreatePrototype<Sailor>());
    }

    [Fact]
    public void A_test_context_makes_up_what_is_missing()
    {
        using var test = new TestWorld();
        var cook = new Cook();
        // The cook must be known before Begin, which injects the passenger. For IDoctor nothing is
        // registered, so a made-up one answers with the default, 0.
        test.World.Companion<Mocks>().Add<ICook>(cook);
        var context = test.Begin(scene => scene.AddObject("Passenger").Add<Passenger>(), new() { IsTestContext = true });
        var passenger = context.GetBean<Passenger>();
        Assert.Same(cook, passenger.Cook);
        Assert.Equal(0, passenger.Doctor.Heal("seasickness"));
    }

    public interface ICook : IBean;

    public interface IDoctor : IBean
    {
        int Heal(string illness);
    }

    private sealed class Cook : ICook;

    [Singleton]
    private sealed class Passenger : Component, IBean
    {
        [Inject] public readonly ICook Cook = null!;
        [Inject] public readonly IDoctor Doctor = null!;
    }
}
