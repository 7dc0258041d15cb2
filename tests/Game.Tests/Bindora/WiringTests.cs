/*
 * Checks how an injected field finds its bean and what happens to beans that no context has
 * registered. The first test fills a global and a scene context with varying numbers of bakeries
 * and asks which one the customer got. The second puts a bean into a scene without a preset or a
 * Singleton attribute and expects an error and a disabled component.
 */
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;

namespace Halyard.Game.Tests.Bindora;

public class WiringTests
{
    private interface IBakery : IBean;

    private sealed class Bakery : Component, IBakery;

    private sealed class Customer : Component, IBean
    {
        [Inject] public readonly IBakery Bakery = null!;
    }

    private sealed class EarlyRiser : Component, IPostResolved
    {
        public void PostResolved() { }
    }

    /// <summary>
    /// The last number is an index into the list of bakeries, where those of the game precede those
    /// of the scene. With two of each, 2 is the first of the scene; with none in the scene, the
    /// game's answers.
    /// </summary>
    [Theory]
    [InlineData(0, 2, 0)]
    [InlineData(1, 0, 0)]
    [InlineData(2, 2, 2)]
    public void The_nearest_bean_answers_and_the_first_of_several(int ofGame, int ofScene, int answering)
    {
        using var test = new TestWorld();
        var bakeries = new List<Component>();
        var customer = new Customer();
        test.World.Build(() => test.World.Scenes.Kept.AddObject("Global").Add(Hold(new GlobalContext(), test.World.Scenes.Kept.AddObject("Game"), ofGame)));
        var context = new SceneContext();
        test.Begin(scene => Hold(context, scene.AddObject("Street"), ofScene).SingletonBeanPresetObjects[0].Add(customer), context);

        Assert.Same(bakeries[answering], customer.Bakery);

        // Fills the presets and hands the context back, so that the global one is complete before
        // it is added to its object.
        T Hold<T>(T into, SceneObject holder, int count) where T : BaseBindoraContext
        {
            for (int i = 0; i < count; i++) bakeries.Add(holder.Add(new Bakery()));
            into.SingletonBeanPresetObjects.Add(holder);
            return into;
        }
    }

    /// <summary>
    /// Customer needs injection because of its field, EarlyRiser only because it implements
    /// IPostResolved.
    /// </summary>
    [Theory]
    [InlineData(typeof(Customer))]
    [InlineData(typeof(EarlyRiser))]
    public void A_bean_that_no_context_found_is_named_and_switched_off(Type forgotten)
    {
        using var test = new TestWorld();
        var bean = (Component)Activator.CreateInstance(forgotten)!;
        test.Begin(scene => scene.AddObject("Forgotten").Add(bean));
        test.Step();

        Assert.Contains(forgotten.Name, test.ExpectError("without having been injected"));
        Assert.False(bean.IsEnabled);
    }
}
