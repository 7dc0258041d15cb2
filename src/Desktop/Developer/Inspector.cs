/*
 * Keeps one chosen scene object, found by a ray from the main eye or by name, and works on it
 * through reflection. Paint reads its public properties anew at each call, and Set changes one of
 * them from text. Both go through Owners, so the order on the screen is also the order in which
 * Set searches. Enter must come first, as it supplies the world and clears the choice.
 */
using System.Collections;
using System.Globalization;
using System.Numerics;
using System.Reflection;
using Halyard.Engine;
using Halyard.Engine.Development;
using Halyard.Engine.Objects;
using SkiaSharp;

namespace Halyard.Desktop.Developer;

/// <summary>Shows and edits the values of one object while the game runs.</summary>
internal sealed class Inspector
{
    private const float Width = 460;

    private World world = null!;

    public SceneObject? Chosen { get; private set; }

    public void Enter(World entered)
    {
        world = entered;
        Chosen = null;
    }

    /// <summary>Selects the object in the middle of the view, or deselects the present one.</summary>
    public void Pick()
    {
        // With something chosen, the call only lets go of it; a second call picks anew.
        if (Chosen != null || world.Picture.MainEye is not { } eye)
        {
            Chosen = null;
            return;
        }
        var place = eye.Transform;
        // The ray reaches as far as the eye sees and also hits triggers. Without a hit there is no
        // collider, so Chosen becomes null.
        Chosen = world.Physics.Ray(place.ShownPosition, place.Forward, eye.Far, new(LayerMask.Everything, WithTriggers: true)).Collider?.Object;
    }

    /// <summary>Finds an object by its name or a part of it.</summary>
    public SceneObject? Choose(string name)
    {
        Chosen = null;
        // The kept scene comes last, so a match in any other scene wins. Once Chosen is set, ??=
        // no longer calls Find.
        foreach (var scene in world.Scenes.All.Append(world.Scenes.Kept))
            foreach (var root in scene.Roots) Chosen ??= Find(root, name);
        return Chosen;
    }

    /// <summary>Sets "Component.Property", or just "Property" where only one component has it.</summary>
    public string Set(string path, string text)
    {
        if (Chosen == null) throw new CommandException("Nothing is being inspected.");
        string[] names = path.Split('.');
        foreach (var owner in Owners(Chosen))
        {
            // "Transform.Position" asks only owners whose type is called Transform; plain
            // "Position" asks all in turn, and the first with a public setter is changed.
            if (names.Length > 1 && !owner.GetType().Name.Equals(names[0], StringComparison.OrdinalIgnoreCase)) continue;
            var property = owner.GetType().GetProperty(names[^1], BindingFlags.Public | BindingFlags.Instance | BindingFlags.IgnoreCase);
            if (property?.SetMethod is not { IsPublic: true }) continue;
            property.SetValue(owner, Read(property.PropertyType, text));
            // The value is read back, so the answer shows what the setter made of the text.
            return $"{owner.GetType().Name}.{property.Name} = {Show(property.GetValue(owner))}";
        }
        throw new CommandException($"{Chosen.Name} has no \"{path}\" that could be set.");
    }

    public void Paint(OverlayPaper paper)
    {
        if (Chosen == null) return;
        float x = paper.Width - Width, y = OverlayPaper.LineHeight + 4;
        paper.Fill(x - 10, 0, Width + 10, paper.Height, SKColors.Black.WithAlpha(170));
        // A destroyed object stays chosen until the choice changes, so it is marked here.
        paper.Write(PathOf(Chosen) + (Chosen.IsAlive ? "" : " (destroyed)"), x, y, SKColors.Orange);
        foreach (var owner in Owners(Chosen))
        {
            y += OverlayPaper.LineHeight * 1.4f;
            paper.Write(owner.GetType().Name, x, y, SKColors.LightSkyBlue);
            foreach (var property in owner.GetType().GetProperties(BindingFlags.Public | BindingFlags.Instance))
            {
                if (!IsOfInterest(property)) continue;
                y += OverlayPaper.LineHeight;
                if (y > paper.Height) return;
                // White marks what Set can change, since it demands the same public setter.
                bool isOpen = property.SetMethod is { IsPublic: true };
                paper.Write($"{property.Name}  {Value(owner, property)}", x + 12, y, isOpen ? SKColors.White : SKColors.Gray);
            }
        }
    }

    private static IEnumerable<object> Owners(SceneObject thing) => thing.Components.Prepend<object>(thing.Transform);

    /// <summary>
    /// Depth first, and a parent is tested before its children, so the outermost match of a branch
    /// is found.
    /// </summary>
    private static SceneObject? Find(SceneObject from, string name)
    {
        if (from.Name.Contains(name, StringComparison.OrdinalIgnoreCase)) return from;
        foreach (var child in from.Children)
            if (Find(child, name) is { } found) return found;
        return null;
    }

    private static string PathOf(SceneObject thing) => thing.Parent == null ? thing.Name : $"{PathOf(thing.Parent)} / {thing.Name}";

    private static bool IsOfInterest(PropertyInfo property)
    {
        // A property that returns a reference is judged by the type referred to; otherwise a
        // matrix returned by reference would slip through.
        var type = property.PropertyType.IsByRef ? property.PropertyType.GetElementType() : property.PropertyType;
        return type != typeof(Matrix4x4) && property.DeclaringType != typeof(Component) && property.GetIndexParameters().Length == 0;
    }

    private static string Value(object owner, PropertyInfo property)
    {
        try
        {
            return Show(property.GetValue(owner));
        }
        catch (TargetInvocationException error)
        {
            // Reflection wraps what a getter throws. Showing the inner message in place of the
            // value lets the other properties still be painted.
            return $"({error.InnerException!.Message})";
        }
    }

    /// <summary>
    /// Numbers are written the same on every system: 1.23456 gives "1.235", and an int array of
    /// three gives "3 of Int32[]".
    /// </summary>
    private static string Show(object? value) => value switch
    {
        null => "none",
        float number => number.ToString("0.###", CultureInfo.InvariantCulture),
        Vector3 vector => string.Create(CultureInfo.InvariantCulture, $"{vector.X:0.##} {vector.Y:0.##} {vector.Z:0.##}"),
        string text => $"\"{text}\"",
        ICollection many => $"{many.Count} of {value.GetType().Name}",
        _ => Convert.ToString(value, CultureInfo.InvariantCulture) ?? "",
    };

    private static object Read(Type type, string text)
    {
        try
        {
            if (type == typeof(Vector3))
            {
                // "1 2.5 0" gives three parts. With fewer, the indexing below throws, which ends
                // in the same message as a part that is no number.
                float[] parts = [.. text.Split(' ').Select(part => float.Parse(part, CultureInfo.InvariantCulture))];
                return new Vector3(parts[0], parts[1], parts[2]);
            }
            // ChangeType covers simple types such as bool, int and float; for others it throws
            // InvalidCastException, reported below.
            return type.IsEnum ? Enum.Parse(type, text, ignoreCase: true) : Convert.ChangeType(text, type, CultureInfo.InvariantCulture);
        }
        catch (Exception error) when (error is FormatException or InvalidCastException or ArgumentException or IndexOutOfRangeException or OverflowException)
        {
            throw new CommandException($"\"{text}\" is no {type.Name}.");
        }
    }
}
