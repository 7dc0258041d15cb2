using Halyard.Engine.Animation;
using Halyard.Engine.Objects;
using Halyard.Engine.Picture;
using Halyard.Game.Content;

namespace Halyard.Game.Mission.Player;

/// <summary>
/// A person who can wear clothes. A suit is another figure with the same bones and takes the place of the bare one; what is stiff hangs
/// on the bone below it. Clothes without a model are worn unseen.
/// </summary>
public abstract class DressableObject : Component
{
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
        foreach (var each in clothes.OrderBy(each => each.OccupiedSlots.Contains(ClothesSlot.ExternalBody))) PutOn(each, figure);
        worn.AddRange(clothes);
        dressedModel = bareModel;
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
    }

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

    private void PutOn(ClothesInfo clothes, ModelRenderer figure)
    {
        if (clothes.RiggedModelPrefab.Length == 0 || clothes.OccupiedSlots.Length == 0) return;
        var slot = clothes.OccupiedSlots[0];
        var model = World.Models.Get(clothes.RiggedModelPrefab);
        if (slot is ClothesSlot.Body or ClothesSlot.ExternalBody) figure.Model = model;
        if (BoneOf(slot) is not { } bone || accessories.ContainsKey(slot)) return;
        var thing = Animator.GetBone(bone).AddChild(clothes.GetName());
        thing.Layer = Object.Layer;
        thing.Add(new ModelRenderer { Model = model });
        thing.IsActive = !hidden.Contains(slot);
        accessories.Add(slot, thing);
    }
}
