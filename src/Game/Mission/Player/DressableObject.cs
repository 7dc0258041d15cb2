using Halyard.Engine.Animation;
using Halyard.Engine.Objects;
using Halyard.Engine.Picture;
using Halyard.Game.Content;

namespace Halyard.Game.Mission.Player;

/// <summary>
/// A person who can wear clothes. A suit or a face takes the place of the figure's own body or head; what is stiff hangs
/// on the bone below it. Clothes without a model are worn unseen.
/// </summary>
public abstract class DressableObject : Component
{
    /// <summary>The outfit that a face brings along gives hands and arms its colour.</summary>
    private const int SkinOfFace = 1;

    private readonly List<ClothesInfo> worn = [];
    private readonly Dictionary<ClothesSlot, SceneObject> accessories = [];
    private readonly HashSet<ClothesSlot> hidden = [];
    private string? dressedModel;

    public required Animator Animator { get; init; }

    /// <summary>Puts these on in place of all others.</summary>
    protected void Dress(List<ClothesInfo> clothes, ModelRenderer figure, string bareModel)
    {
        if (dressedModel == bareModel && clothes.SequenceEqual(worn)) return;
        TakeOffAccessories();
        figure.Model = World.Models.Get(bareModel);
        foreach (var each in clothes.OrderBy(TurnOf)) PutOn(each, figure);
        worn.AddRange(clothes);
        dressedModel = bareModel;
        figure.Outfit = SkinOfFace;
        FitHair();
    }

    protected void TakeOffAccessories()
    {
        foreach (var thing in accessories.Values) thing.Destroy();
        accessories.Clear();
        worn.Clear();
        dressedModel = null;
    }

    protected void ToggleAccessory(ClothesSlot slot, bool isShown)
    {
        if (isShown) hidden.Remove(slot);
        else hidden.Add(slot);
        if (accessories.TryGetValue(slot, out var thing)) thing.IsActive = isShown;
        if (slot == ClothesSlot.Hat) FitHair();
    }

    /// <summary>A costume covers a suit, and a face replaces the head that either may bring.</summary>
    private static int TurnOf(ClothesInfo clothes)
        => clothes.OccupiedSlots.Contains(ClothesSlot.Face) ? 2 : clothes.OccupiedSlots.Contains(ClothesSlot.ExternalBody) ? 1 : 0;

    private static string? BoneOf(ClothesSlot slot) => slot switch
    {
        ClothesSlot.Hat or ClothesSlot.Glass or ClothesSlot.Mask => HumanBone.Head.NodeName(),
        ClothesSlot.BackPack or ClothesSlot.SkateBoardChest or ClothesSlot.Cloak or ClothesSlot.Suit => HumanBone.Chest.NodeName(),
        ClothesSlot.LeftBracelet => HumanBone.LeftLowerArm.NodeName(),
        ClothesSlot.RightBracelet => HumanBone.RightLowerArm.NodeName(),
        ClothesSlot.LeftPalm => HumanBone.LeftHand.NodeName(),
        ClothesSlot.RightPalm => HumanBone.RightHand.NodeName(),
        _ => null,
    };

    private void FitHair()
    {
        bool isCovered = accessories.TryGetValue(ClothesSlot.Hat, out var hat) && hat.IsActive && hat.Get<ModelRenderer>().Model!.FindNode("Crown") >= 0;
        Animator.Renderer?.SetShape("UnderHat", isCovered ? 1 : 0);
    }

    private void PutOn(ClothesInfo clothes, ModelRenderer figure)
    {
        if (clothes.RiggedModelPrefab.Length == 0 || clothes.OccupiedSlots.Length == 0) return;
        var slot = clothes.OccupiedSlots[0];
        var model = World.Models.Get(clothes.RiggedModelPrefab);
        if (slot is ClothesSlot.Body or ClothesSlot.ExternalBody or ClothesSlot.Face) figure.Model = World.Models.Combine(figure.Model!, model);
        if (BoneOf(slot) is not { } bone || accessories.ContainsKey(slot)) return;
        var thing = Animator.GetBone(bone).AddChild(clothes.GetName());
        thing.Layer = Object.Layer;
        thing.Add(new ModelRenderer { Model = model });
        thing.IsActive = !hidden.Contains(slot);
        accessories.Add(slot, thing);
    }
}
