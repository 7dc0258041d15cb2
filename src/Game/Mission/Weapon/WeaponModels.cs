/*
 * Keeps one Template per weapon file name, whose build callback adds the renderer, the
 * WeaponModelHelper and child transforms at named nodes of the model.
 */
using System.Collections.Concurrent;
using Halyard.Engine.Objects;
using Halyard.Engine.Picture;

namespace Halyard.Game.Mission.Weapon;

/// <summary>The files of content/models/weapons, ready for a hand.</summary>
public static class WeaponModels
{
    /// <summary>
    /// Concurrent callers get the same stored template, though GetOrAdd may run the factory more
    /// than once in a race.
    /// </summary>
    private static readonly ConcurrentDictionary<string, Template> known = new();

    /// <param name="file">Such as "pistol_p20".</param>
    public static Template Get(string file) => known.GetOrAdd(file, name => new(name, root =>
    {
        var model = root.World.Models.Get("weapons/" + name);
        root.Add(new ModelRenderer { Model = model });
        root.Add(new WeaponModelHelper
        {
            WeaponMuzzle = Point("Muzzle") ?? throw new InvalidDataException($"The weapon {name} has no muzzle."),
            SleevesThrowPoint = Point("Case"),
        });

        Transform? Point(string node)
        {
            // A negative index means no such node: fatal for the muzzle, while a missing case node
            // leaves SleevesThrowPoint null.
            int index = model.FindNode(node);
            if (index < 0) return null;
            var point = root.AddChild(node).Transform;
            point.LocalPosition = model.Nodes[index].Position;
            return point;
        }
    }));
}
