/*
 * Builds a binary glTF file in memory and writes it out for the model loader to read. Each Add
 * appends one array to a single buffer, describes it with a buffer view and an accessor, and
 * returns the accessor's index. The caller puts that index into the meshes and nodes that it
 * writes into Json itself. Save comes last, since it takes the buffer's length and both lists as
 * the calls before it left them.
 */
using System.Numerics;
using System.Text;
using System.Text.Json;
using System.Text.Json.Nodes;

namespace Halyard.Engine.Tests.Models;

/// <summary>Writes small .glb files, so that a test shows exactly what is in them.</summary>
internal sealed class GlbFile
{
    private readonly List<byte> data = [];
    private readonly JsonArray views = [];
    private readonly JsonArray accessors = [];

    public JsonObject Json { get; } = new() { ["asset"] = new JsonObject { ["version"] = "2.0" } };

    public int Add(params Vector3[] values)
        => Add("VEC3", 5126, values.Length, [.. values.SelectMany(v => new[] { v.X, v.Y, v.Z }).SelectMany(BitConverter.GetBytes)]);

    public int Add(params Vector4[] values)
        => Add("VEC4", 5126, values.Length, [.. values.SelectMany(v => new[] { v.X, v.Y, v.Z, v.W }).SelectMany(BitConverter.GetBytes)]);

    public int AddIndices(params ushort[] values) => Add("SCALAR", 5123, values.Length, [.. values.SelectMany(BitConverter.GetBytes)]);

    public void Save(string path)
    {
        while (data.Count % 4 != 0) data.Add(0);
        Json["buffers"] = new JsonArray(new JsonObject { ["byteLength"] = data.Count });
        Json["bufferViews"] = views;
        Json["accessors"] = accessors;
        byte[] text = Encoding.UTF8.GetBytes(Json.ToJsonString(new JsonSerializerOptions()));
        // Chunks must fill whole groups of four bytes: 30 bytes of text get two spaces, and the
        // outer remainder keeps 32 from getting four.
        text = [.. text, .. Enumerable.Repeat((byte)' ', (4 - text.Length % 4) % 4)];
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        using var file = new BinaryWriter(File.Create(path));
        file.Write("glTF"u8);
        file.Write(2);
        file.Write(12 + 8 + text.Length + 8 + data.Count);
        file.Write(text.Length);
        file.Write("JSON"u8);
        file.Write(text);
        file.Write(data.Count);
        file.Write("BIN\0"u8);
        file.Write([.. data]);
    }

    private int Add(string kind, int numbers, int count, byte[] bytes)
    {
        while (data.Count % 4 != 0) data.Add(0);
        views.Add(new JsonObject { ["buffer"] = 0, ["byteOffset"] = data.Count, ["byteLength"] = bytes.Length });
        // Each call adds one view and one accessor, so the view just added is the last one.
        accessors.Add(new JsonObject { ["bufferView"] = views.Count - 1, ["componentType"] = numbers, ["count"] = count, ["type"] = kind });
        data.AddRange(bytes);
        return accessors.Count - 1;
    }
}
