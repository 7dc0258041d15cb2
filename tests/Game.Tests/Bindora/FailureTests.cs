/*
 * Checks that faults in a context stay contained. In the first test one broken object stands
 * beside a healthy bean, and the error must name the object and the cause while the healthy bean
 * goes through its whole start. The second test adds a scene with another context, which must be
 * refused without replacing the first. Both take their one expected error off the list with
 * ExpectError, since a leftover error fails the test when the world is disposed.
 */
using Halyard.Engine.Objects;
using Halyard.Engine.Scenes;
using Halyard.Game.Bindora;

namespace Halyard.Game.Tests.Bindora;

public class FailureTests
{
    private interface INowhere : IBean;

    private sealed class Lonely(Diary diary) : Witness(diary)
    {
        [Inject] public readonly INowhere Friend = null!;
    }

    private sealed class Clumsy : Component, IPostResolved
    {
        public void PostResolved() => throw new InvalidOperationException("dropped the plates");
    }

    /// <summary>
    /// Egg and Hen each demand to be resolved after the other, so no order can satisfy both.
    /// </summary>
    [PostResolveDependency(typeof(Hen))]
    private sealed class Egg(Diary diary) : Witness(diary);

    [PostResolveDependency(typeof(Egg))]
    private sealed class Hen(Diary diary) : Witness(diary);

    [Singleton]
    private sealed class Healthy(Diary diary) : Witness(diary);

    private readonly Diary diary = new();

    [Theory]
    [InlineData("Lonely", nameof(INowhere), "FailureTests+Lonely.Friend")]
    [InlineData("Clumsy", "Broken (", "dropped the plates")]
    [InlineData("Chickens", "Can not post resolve beans: [", "Dependencies loop found.")]
    public void A_bean_that_cannot_start_is_named_and_the_others_go_on(string fault, params string[] parts)
    {
        using var test = new TestWorld();
        var context = new SceneContext();
        test.Begin(scene =>
        {
            var broken = scene.AddObject("Broken");
            // Presets are registered by their object, which is why the broken beans need no
            // Singleton attribute, while Healthy, outside this list, has one.
            context.SingletonBeanPresetObjects.Add(broken);
            if (fault == "Lonely") broken.Add(new Lonely(diary));
            else if (fault == "Clumsy") broken.Add(new Clumsy());
            else
            {
                broken.Add(new Egg(diary));
                broken.Add(new Hen(diary));
            }
            scene.AddObject("Healthy").Add(new Healthy(diary));
        }, context);
        string error = test.ExpectError("Broken");
        Assert.All(parts, part => Assert.Contains(part, error));
        // The diary must hold nothing else: Lonely, Egg and Hen are witnesses too, and any step
        // they took would show up here.
        Assert.Equal(["Healthy resolved", "Healthy created", "Healthy enabled", "Healthy started"], diary.Take());
    }

    [Fact]
    public void A_second_context_is_refused_and_the_first_lives_on()
    {
        using var test = new TestWorld();
        var first = test.Begin(scene => scene.AddObject("Healthy").Add(new Healthy(diary)));
        test.World.Scenes.Register(new("Location", scene => scene.AddObject("Second").Add<SceneContext>()));
        test.World.Scenes.Load("Location", LoadMode.Added);
        test.Step();
        Assert.Contains("Second", test.ExpectError("Bindora Context duplication"));
        Assert.Same(first, SceneContext.Instance);
        Assert.Same(first, first.GetBean<Healthy>().Context);
        // Asking for a bean that does not exist throws; it does not return null.
        var error = Assert.Throws<NoSuchBeanException>(() => first.GetBean<INowhere>());
        Assert.Equal("Couldn't resolve bean by type: " + typeof(INowhere).FullName, error.Message);
    }
}
