/*
 * Fills handling records from an authored file by matching its keys to property names through
 * reflection. Load goes through the entries from top to bottom, starts each from the defaults or
 * from a copy of an earlier preset, and hands it to PresetReader. That sets the properties that
 * the entry names and calls itself for nested records. Mistakes in the data are gathered in a
 * Faults while loading goes on, but a property of a type that ValueOf doesn't know throws.
 */
using System.Numerics;
using Halyard.Engine;
using Halyard.Engine.Content;
using Halyard.Engine.Maths;
using Halyard.Game.Common.Values;

namespace Halyard.Game.Mission.Vehicle.Driving.Presets;

/// <summary>
/// Loads the handling of some kinds of vehicles from a file in content/vehicles. An entry inherits from another one above it and holds only what
/// differs; "axles" stands for both "front" and "rear".
/// </summary>
public sealed class VehiclePresets<T> where T : VehiclePreset, new()
{
    private readonly Dictionary<string, T> presets = [];

    /// <summary>Loads all presets. Faults are logged.</summary>
    public static VehiclePresets<T> Load(World world, string path)
    {
        var faults = new Faults($"content/{path}");
        var presets = Load(world.Content, path, faults);
        foreach (string fault in faults.All) world.Log.Error(fault);
        return presets;
    }

    /// <param name="path">In the folder of the content.</param>
    public static VehiclePresets<T> Load(ContentFolder content, string path, Faults faults)
    {
        var loaded = new VehiclePresets<T>();
        var file = DataValue.Read(content.PathOf(path), faults);
        foreach (var (name, entry) in file.Fields)
        {
            var preset = new T();
            if (entry.Find("like") is { } like)
            {
                // Only entries above are in the dictionary yet, so one that names itself or a
                // later one gets a fault and starts from the defaults.
                if (loaded.Find(like.Text()) is { } original) preset = original;
                else like.Fault($"There is no handling \"{like.Text()}\" above this one.");
            }
            // The copy keeps the entry from changing the preset that it inherits from.
            loaded.presets[name] = PresetReader.Read(entry, preset with { });
        }

        // Has to wait until the loop has read the entries.
        file.FaultUnread();
        return loaded;
    }

    public T? Find(string name) => presets.GetValueOrDefault(name);
}

/// <summary>Reads numbers from an entry into a record.</summary>
internal static class PresetReader
{
    /// <summary>Sets the properties that an entry names, on a record that nobody else has yet.</summary>
    public static T Read<T>(DataValue entry, T fresh) where T : class
    {
        var both = fresh is CarPreset ? entry.Find("axles") : null;
        foreach (var property in fresh.GetType().GetProperties())
        {
            // Skips computed properties; those with an init accessor count as writable here.
            if (!property.CanWrite) continue;
            // Goes before the property's own key, which then reads on top of this result: a value
            // in "front" wins over the same one in "axles".
            if (both != null && property.GetValue(fresh) is AxlePreset axle) property.SetValue(fresh, Read(both, axle with { }));
            // HullFriction, for example, is read from "hullFriction".
            if (entry.Find(char.ToLowerInvariant(property.Name[0]) + property.Name[1..]) is { } value)
                property.SetValue(fresh, ValueOf(value, property.GetValue(fresh)!));
        }

        return fresh;
    }

    /// <summary>
    /// The present value picks the type, so a property that is authored needs a default other than
    /// null. Nested records are copied first, as a copied preset still shares them with its parent.
    /// Arrays replace the inherited ones whole, and whole numbers drop their fraction: 2.9 becomes
    /// 2.
    /// </summary>
    private static object ValueOf(DataValue value, object before) => before switch
    {
        float => (object)value.Number(),
        int => (int)value.Number(),
        bool => value.Flag(),
        float[] => value.Items.Select(item => item.Number()).ToArray(),
        Vector2 => new Vector2(NumbersOf(value, 2)),
        Vector3 => new Vector3(NumbersOf(value, 3)),
        RangedFloat => NumbersOf(value, 2) is var ends ? new RangedFloat(ends[0], ends[1]) : before,
        Curve => Curve.Lines([.. value.Items.Select(key => NumbersOf(key, 2)).Select(key => (key[0], key[1]))]),
        HullBox[] => value.Items.Select(box => Read(box, new HullBox())).ToArray(),
        SlipDependenceMode => ModeOf(value),
        AxlePreset axle => Read(value, axle with { }),
        GasMotorPreset motor => Read(value, motor with { }),
        GearboxTransmissionPreset gearbox => Read(value, gearbox with { }),
        SteeringControlPreset steering => Read(value, steering with { }),
        VehicleAssistPreset assist => Read(value, assist with { }),
        VehicleBalancePreset balance => Read(value, balance with { }),
        AircraftPreset flight => Read(value, flight with { }),
        _ => throw new NotSupportedException($"A {before.GetType().Name} can't be authored."),
    };

    private static float[] NumbersOf(DataValue list, int count)
    {
        if (list.Items.Count == count) return [.. list.Items.Select(item => item.Number())];
        list.Fault($"Here should be {count} numbers.");
        // Zeros of the expected length let callers index the result even after a fault.
        return new float[count];
    }

    private static SlipDependenceMode ModeOf(DataValue value)
    {
        // After a failed parse the mode is the enum's zero value.
        if (!Enum.TryParse(value.Text(), ignoreCase: true, out SlipDependenceMode mode)) value.Fault($"\"{value.Text()}\" is no slip dependence.");
        return mode;
    }
}
