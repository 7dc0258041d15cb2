/*
 * Builds vehicle presets from JSON by reflection, so a new property of a supported type can be
 * authored without any code here. Load goes through the entries in order and starts each from the
 * defaults or from an earlier preset. Read and ValueOf then call each other down through the
 * nested records, replacing only what an entry names. Wrong references, counts and mode names are
 * reported to the file's faults, and loading goes on with a fallback.
 */
using System.Numerics;
using Halyard.Engine.Content;
using Halyard.Engine.Maths;
using Halyard.Game.Common.Values;

namespace Halyard.Game.Mission.Vehicle.Driving.Presets;

/// <summary>
/// The handling of all wheeled vehicles, from content/vehicles/handling.json. An entry is like another one above it and holds only what
/// differs; "axles" stands for "front" and "rear" alike.
/// </summary>
public sealed class CarPresets
{
    public const string File = "vehicles/handling.json";

    private readonly Dictionary<string, CarPreset> presets = [];

    public IEnumerable<string> Names => presets.Keys;

    public static CarPresets Load(ContentFolder content, Faults faults)
    {
        var loaded = new CarPresets();
        var file = DataValue.Read(content.PathOf(File), faults);
        foreach (var (name, entry) in file.Fields)
        {
            var preset = new CarPreset();
            if (entry.Find("like") is { } like)
            {
                // After the fault the entry still loads, on top of the defaults.
                if (loaded.Find(like.Text()) is { } original) preset = original;
                else like.Fault($"There is no handling \"{like.Text()}\" above this one.");
            }

            // Read before the entry's own "front" and "rear", which therefore win: with
            // sidewaysFriction 1.2 in "axles" and 1.4 in "front", the front gets 1.4 and the rear
            // 1.2.
            if (entry.Find("axles") is { } both)
                preset = preset with { Front = Read(both, preset.Front with { }), Rear = Read(both, preset.Rear with { }) };
            // Read writes in place, so without the copy it would change the preset that this one
            // is like.
            loaded.presets[name] = Read(entry, preset with { });
        }

        file.FaultUnread();
        return loaded;
    }

    public CarPreset? Find(string name) => presets.GetValueOrDefault(name);

    /// <summary>Sets the properties that an entry names, on a record that nobody else has yet.</summary>
    private static T Read<T>(DataValue entry, T fresh) where T : class
    {
        foreach (var property in fresh.GetType().GetProperties())
        {
            // CanWrite skips computed properties such as MaxRPM; init-only ones can be set by
            // reflection. SteerRate is read from "steerRate".
            if (property.CanWrite && entry.Find(char.ToLowerInvariant(property.Name[0]) + property.Name[1..]) is { } value)
                property.SetValue(fresh, ValueOf(value, property.GetValue(fresh)!));
        }

        return fresh;
    }

    /// <summary>
    /// The present value picks the type, so it must not be null. Nested records keep what isn't
    /// named, while arrays and curves are replaced whole.
    /// </summary>
    private static object ValueOf(DataValue value, object before) => before switch
    {
        float => (object)value.Number(),
        int => (int)value.Number(),
        bool => value.Flag(),
        float[] => value.Items.Select(item => item.Number()).ToArray(),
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
        _ => throw new NotSupportedException($"A {before.GetType().Name} can't be authored."),
    };

    /// <summary>
    /// A wrong count yields zeros, so callers can index the result without a check.
    /// </summary>
    private static float[] NumbersOf(DataValue list, int count)
    {
        if (list.Items.Count == count) return [.. list.Items.Select(item => item.Number())];
        list.Fault($"Here should be {count} numbers.");
        return new float[count];
    }

    private static SlipDependenceMode ModeOf(DataValue value)
    {
        if (!Enum.TryParse(value.Text(), ignoreCase: true, out SlipDependenceMode mode)) value.Fault($"\"{value.Text()}\" is no slip dependence.");
        return mode;
    }
}
