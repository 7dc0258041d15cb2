/*
 * Builds each weapon template from its model file: the build step adds a renderer and a
 * WeaponModelHelper filled from the model's named nodes. Get keeps one template per file name. The
 * local functions Part and Point look nodes up by name and give null where the model has none;
 * only a missing muzzle is an error.
 */
using System.Collections.Concurrent;
using Halyard.Engine.Animation;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Engine.Picture;

namespace Halyard.Game.Content;

/// <summary>Builds templates from the files of content/models/weapons.</summary>
public static class WeaponModels
{
    /// <summary>
    /// Keyed by the bare file name. Threads that ask at once may each create a template, but
    /// GetOrAdd hands them all the one that was stored.
    /// </summary>
    private static readonly ConcurrentDictionary<string, Template> Known = new();

    /// <summary>The file's name in the model library.</summary>
    public static string PathOf(string file) => "weapons/" + file;

    /// <param name="file">Such as "pistol_p20".</param>
    public static Template Get(string file) => Known.GetOrAdd(file, name => new(name, root =>
    {
        var model = root.World.Models.Get(PathOf(name));
        root.Add(new ModelRenderer { Model = model, FadesWithRoot = true });
        var helper = root.Add(new WeaponModelHelper
        {
            WeaponMuzzle = Point("Muzzle") ?? throw new InvalidDataException($"The weapon {name} has no muzzle."),
            Hold = WeaponHold.Of(name),
            SleevesThrowPoint = Point("Case"),
            Barrels = Part("Barrels"),
            Round = Part("Round"),
            IKLeftHandTarget = Point("LeftHand"),
        });
        helper.SleevesThrowPoint?.LocalRotation = Rotations.Euler(-40, 100, 0);

        // ModelParts is added with the first part found and shared by the next, so a model without
        // such nodes gets none.
        Transform? Part(string node) => model.FindNode(node) >= 0 ? (root.Find<ModelParts>() ?? root.Add(new ModelParts())).Get(node).Transform : null;

        // Copies only the node's position, not its rotation, which is why the case point is turned
        // separately above.
        Transform? Point(string node)
        {
            int index = model.FindNode(node);
            if (index < 0) return null;
            var point = root.AddChild(node).Transform;
            point.LocalPosition = model.Nodes[index].Position;
            return point;
        }
    }));
}
