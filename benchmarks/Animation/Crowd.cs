/*
 * Builds one street of walking figures in the constructor, then has each turn give one of them a
 * new "Forward" value and run the animation frame alone.
 */
using System.Numerics;
using Halyard.Engine;
using Halyard.Engine.Animation;
using Halyard.Engine.Physics;
using Halyard.Engine.Picture;
using Halyard.Engine.Scenes;

namespace Halyard.Benchmarks.Animation;

/// <summary>150 people who stand, walk and run past; the nearest twenty with their feet on the ground and faces that live.</summary>
internal sealed class Crowd : IBenchmark
{
    /// <summary>
    /// BareBones sizes its matrices by this too, so both work on the same number of people.
    /// </summary>
    public const int People = 150;

    private readonly World world = new();
    private readonly List<Animator> animators = [];
    private int frame;

    public Crowd()
    {
        // Comes before the load, which asks for the scene by this name.
        world.Scenes.Register(new("Street", _ => { }));
        world.Scenes.Load("Street", LoadMode.Alone);
        var street = world.Scenes.Active;
        street.AddObject("Eye").Add<Eye>();
        var ground = street.AddObject("Ground");
        ground.Transform.Position = new(0, -0.5f, 0);
        ground.Add(new BoxCollider { Size = new(4000, 1, 4000) });
        for (int i = 0; i < People; i++)
        {
            // Rows of 15, two apart: number 37 stands at x = 7 * 2 - 15 = -1 and z = 2 * 2 = 4.
            var person = street.AddObject("Person");
            person.Transform.Position = new(i % 15 * 2 - 15, 0, i / 15 * 2);
            person.Transform.Rotation = Quaternion.CreateFromAxisAngle(Vector3.UnitY, i);
            person.Add(new ModelRenderer { Model = world.Models.Get("people/hero") });
            animators.Add(person.Add(new Animator
            {
                Machine = world.Animation.GetMachine("people/on-foot"),
                MovesBody = true,
                Feet = new(LayerMask.Everything),
                Life = new(),
            }));
        }
        // One whole frame here keeps its work out of the turns.
        world.Frame(0.02);
    }

    /// <summary>
    /// Steps of 7 share no factor with 150, so 150 turns reach each person once; turn 22 sets
    /// person 4 to 0.6.
    /// </summary>
    public void Turn()
    {
        // Now and then somebody changes his mind.
        animators[frame * 7 % People].Set("Forward", frame % 5 * 0.3f);
        frame++;
        world.Animation.Frame();
    }

    public void Dispose() => world.Dispose();
}
