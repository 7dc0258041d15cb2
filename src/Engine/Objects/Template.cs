using System.Numerics;

namespace Halyard.Engine.Objects;

/// <summary>
/// A prefab: a method that builds a person, a car or a screen on the object that it is given. The same method always builds the same thing, so a
/// template needs no file and the compiler checks it.
/// </summary>
/// <param name="name">Pools find templates by name, so each has one of its own.</param>
/// <param name="build">Adds components and children to a fresh object.</param>
public sealed class Template(string name, Action<SceneObject> build)
{
    public string Name { get; } = name;

    /// <summary>False for instances that start inactive.</summary>
    public bool IsActive { get; init; } = true;

    /// <summary>Creates an instance below a parent, or among the roots of the active scene.</summary>
    public SceneObject Instantiate(World world, Vector3 position, Quaternion rotation, SceneObject? parent = null)
    {
        SceneObject? copy = null;
        try
        {
            world.Build(() =>
            {
                copy = parent != null ? parent.AddChild(Name + "(Clone)") : world.Scenes.Active.AddObject(Name + "(Clone)");
                copy.IsActive = IsActive;
                copy.Transform.Place(position, rotation);
                build(copy);
            });
        }
        catch
        {
            // Half a thing must not stay in the scene.
            copy?.Destroy();
            throw;
        }
        return copy!;
    }

    public SceneObject Instantiate(World world, SceneObject? parent = null) => Instantiate(world, Vector3.Zero, Quaternion.Identity, parent);

    /// <summary>A shared instance to be read and measured. It belongs to no scene, is never seen and gets no callbacks.</summary>
    public SceneObject Original(World world) => world.Companion<Originals>().Of(this, world);

    /// <summary>Builds the template on an existing object, without "(Clone)" in its name.</summary>
    public void BuildOn(SceneObject bare) => bare.World.Build(() => build(bare));

    public override string ToString() => Name;
}
