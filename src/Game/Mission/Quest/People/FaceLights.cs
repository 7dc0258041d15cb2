using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Engine.Picture;

namespace Halyard.Game.Mission.Quest.People;

/// <summary>Soft lights before the faces of those whom a talk or a film shows, who would else stand in the dark at night.</summary>
internal sealed class FaceLights(SceneObject holder)
{
    /// <summary>Place of a light from the face, toward the camera: right, up and ahead, in metres.</summary>
    private static readonly Vector3 Offset = new(0.6f, 0.45f, 1.5f);

    /// <summary>Metres between two faces within which both are lit by both lights, which therefore shine weaker.</summary>
    private const float Neighbours = 2.5f;

    /// <summary>Metres from the camera at which a light begins to fade, and at which it is out: from afar one would see it on the ground.</summary>
    private const float Near = 9, Far = 16;

    private static readonly Vector3 Colour = new(3.2f, 2.9f, 2.5f);

    private readonly List<Lamp> lamps = [];

    /// <summary>Lights these faces, and no others.</summary>
    public void Shine(ReadOnlySpan<Vector3> faces, Vector3 camera)
    {
        while (lamps.Count < faces.Length) lamps.Add(holder.AddChild("Face light").Add(new Lamp { Reach = 4 }));
        for (int i = 0; i < lamps.Count; i++)
        {
            lamps[i].IsEnabled = i < faces.Length;
            if (i >= faces.Length) continue;
            float shared = 0;
            foreach (var other in faces) shared += Math.Max(0, 1 - Vector3.Distance(other, faces[i]) / Neighbours);
            float seen = Math.Clamp((Far - Vector3.Distance(faces[i], camera)) / (Far - Near), 0, 1);
            lamps[i].Colour = Colour * (seen / shared);
            lamps[i].Transform.Position = faces[i] + Vector3.Transform(Offset, Rotations.Look((camera - faces[i]).Flat()));
        }
    }

    public void PutOut() => Shine([], default);
}
