using Halyard.Engine.Maths;
using Halyard.Game.Content;

namespace Halyard.Game.Mission.NPC.Looks;

public enum NPCSlot { Eye = 0, Hat = 1, Body = 2, Hair = 3 }

/// <summary>Possible looks of a kind of person. Each model also has colour variants to draw from.</summary>
[Database("people-skins", "NPCSkinName")]
public sealed class NPCSkinInfo : ContentInfo
{
    /// <summary>Among the models of a slot it leaves that empty.</summary>
    private const string Nothing = "None";

    /// <summary>Whole people, since their clothes are modelled with them.</summary>
    public string[] Body { get; init; } = [];

    /// <summary>Models that speak with a woman's voice where their kind names a man's.</summary>
    public string[] Women { get; init; } = [];

    /// <summary>Accessories by slot; "None" among them leaves the slot empty.</summary>
    public string[] Eye { get; init; } = [];

    public string[] Hat { get; init; } = [];
    public string[] Hair { get; init; } = [];

    public IEnumerable<InfoClothConfig> InfoClothConfigs
        => [new(NPCSlot.Body, Body), new(NPCSlot.Eye, Eye), new(NPCSlot.Hat, Hat), new(NPCSlot.Hair, Hair)];

    public override IEnumerable<string> GetModels() => InfoClothConfigs.SelectMany(cloth => cloth.Meshes).Where(IsModel);

    /// <param name="random">Decides.</param>
    /// <param name="worn">Bodies that he only gets if his kind has no other.</param>
    public NPCVisualConfig Draw(RandomSource random, ICollection<string>? worn = null)
    {
        string[] free = worn == null ? [] : [.. Body.Except(worn)];
        // Streets draw several before one is unlike his neighbours, so nothing is made but the look itself.
        string body = Pick(free.Length > 0 ? free : Body), eye = Pick(Eye), hat = Pick(Hat), hair = Pick(Hair);
        var clothes = new NPCClothConfig[Count(body) + Count(eye) + Count(hat) + Count(hair)];
        int next = 0;
        Add(NPCSlot.Body, body);
        Add(NPCSlot.Eye, eye);
        Add(NPCSlot.Hat, hat);
        Add(NPCSlot.Hair, hair);
        return new(random.Range(0, int.MaxValue), clothes) { IsWoman = Women.Contains(body) };

        string Pick(string[] meshes) => meshes.Length > 0 ? random.Pick(meshes) : Nothing;

        static int Count(string mesh) => IsModel(mesh) ? 1 : 0;

        void Add(NPCSlot slot, string mesh)
        {
            if (IsModel(mesh)) clothes[next++] = new(slot, mesh);
        }
    }

    private static bool IsModel(string name) => name != Nothing;
}

/// <summary>The models of one clothing slot, of which a person gets one.</summary>
public readonly record struct InfoClothConfig(NPCSlot Slot, string[] Meshes);

/// <summary>A model that a person wears, or is.</summary>
public readonly record struct NPCClothConfig(NPCSlot Slot, string Mesh)
{
    /// <summary>Hangs on the head.</summary>
    public bool IsAccessory => Slot != NPCSlot.Body;
}

/// <summary>The look of one person, drawn once and kept for his life.</summary>
/// <param name="SkinMaterial">Which of his model's outfits he wears, counted round and round.</param>
/// <param name="ClothConfigs">His body and his accessories.</param>
public sealed record NPCVisualConfig(int SkinMaterial, NPCClothConfig[] ClothConfigs)
{
    public bool IsWoman { get; init; }
}
