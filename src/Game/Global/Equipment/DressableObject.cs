using System.Numerics;
using Halyard.Engine.Animation;
using Halyard.Engine.Objects;
using Halyard.Engine.Picture;
using Halyard.Game.Bindora;
using Halyard.Game.Content;
using Halyard.Game.Global.Interface.Options;
using Halyard.Game.Global.Preference;

namespace Halyard.Game.Global.Equipment;

/// <summary>
/// A person who can wear clothes. A suit or a face replaces the figure's own body or head; rigid things are attached to a bone. Clothes without a
/// model are invisible.
/// </summary>
public abstract class DressableObject : Component
{
    /// <summary>Index of the colour variant of a face that gives hands and arms its colour.</summary>
    internal const int SkinOfFace = 1;

    private readonly List<ClothesInfo> worn = [];
    private readonly Dictionary<ClothesSlot, SceneObject> placeholders = [];
    private readonly Dictionary<ClothesSlot, SceneObject> accessories = [];

    [Inject] private IPreferenceManager preferenceManager = null!;
    [Inject] protected IDatabaseManager databaseManager = null!;
    private string? dressedModel;
    private PersType dressedType;

    public required Animator Animator { get; init; }

    /// <summary>The canopy of the parachute on his back, open or not.</summary>
    public SceneObject? Canopy { get; private set; }

    /// <summary>The cape of the costume that is worn.</summary>
    protected ClothGrid? Cloak { get; private set; }

    /// <summary>The attachment point for the accessories of a slot; null for the slots of suits and faces.</summary>
    public SceneObject? GetPlaceholder(ClothesSlot slot)
    {
        if (placeholders.TryGetValue(slot, out var placeholder)) return placeholder;
        if (BoneOf(slot) is not { } bone) return null;
        placeholder = Animator.GetBone(bone).AddChild($"{slot} placeholder");
        placeholder.Layer = Object.Layer;
        placeholders.Add(slot, placeholder);
        return placeholder;
    }

    /// <summary>Replaces all clothes.</summary>
    protected void Dress(List<ClothesInfo> clothes, ModelRenderer figure, PlayerModelInfo body)
    {
        var persType = preferenceManager.LoadValue(OptionsKeysContainer.PersType, PersType.None);
        if (dressedModel == body.Model && dressedType == persType && clothes.SequenceEqual(worn)) return;
        TakeOffAccessories();
        dressedType = persType;
        figure.Model = World.Models.Get(body.Model);
        // The head of the body that the player has chosen stays under any other suit.
        var first = databaseManager.GetInfo<CustomClothesInfo>(CustomClothesInfo.First);
        if (body.CanBeDressed && !clothes.Contains(first)) PutOn(first, figure);
        foreach (var each in clothes.OrderBy(TurnOf)) PutOn(each, figure);
        worn.AddRange(clothes);
        dressedModel = body.Model;
        figure.Outfit = SkinOfFace;
        StrapBoardOverPack();
        FitHair();
    }

    protected void TakeOffAccessories()
    {
        foreach (var thing in accessories.Values) thing.Destroy();
        accessories.Clear();
        worn.Clear();
        Cloak?.Object.Destroy();
        (dressedModel, Canopy, Cloak) = (null, null, null);
    }

    protected void ToggleAccessory(ClothesSlot slot, bool isShown)
    {
        if (GetPlaceholder(slot) is { } placeholder) placeholder.IsActive = isShown;
        if (slot == ClothesSlot.Hat) FitHair();
    }

    /// <summary>Order of layers: a costume covers clothes, a flying suit both, and a face replaces the head that any of them may bring.</summary>
    private static int TurnOf(ClothesInfo clothes)
        => clothes.OccupiedSlots.Contains(ClothesSlot.Face) ? 3 : clothes.OccupiedSlots.Contains(ClothesSlot.Suit) ? 2
            : clothes.OccupiedSlots.Contains(ClothesSlot.ExternalBody) ? 1 : 0;

    private static string? BoneOf(ClothesSlot slot) => slot switch
    {
        ClothesSlot.Hat or ClothesSlot.Glass or ClothesSlot.Mask => HumanBone.Head.NodeName(),
        ClothesSlot.BackPack or ClothesSlot.SkateBoardChest or ClothesSlot.Cloak => HumanBone.Chest.NodeName(),
        ClothesSlot.LeftBracelet => HumanBone.LeftLowerArm.NodeName(),
        ClothesSlot.RightBracelet => HumanBone.RightLowerArm.NodeName(),
        ClothesSlot.LeftPalm => HumanBone.LeftHand.NodeName(),
        ClothesSlot.SkateBoardFoot => "Root",
        ClothesSlot.RightPalm => HumanBone.RightHand.NodeName(),
        _ => null,
    };

    private void FitHair()
    {
        bool isCovered = accessories.TryGetValue(ClothesSlot.Hat, out var hat) && hat.Parent!.IsActive && hat.Get<ModelRenderer>().Model!.FindNode("Crown") >= 0;
        Animator.Renderer?.SetShape("UnderHat", isCovered ? 1 : 0);
    }

    /// <summary>Moves a board on his back outward, where it would intersect a pack.</summary>
    private void StrapBoardOverPack()
    {
        if (!accessories.TryGetValue(ClothesSlot.SkateBoardChest, out var board) || !accessories.TryGetValue(ClothesSlot.BackPack, out var pack)) return;
        board.Transform.LocalPosition = Vector3.UnitZ * (pack.Get<ModelRenderer>().Model!.Bounds.Min.Z - board.Get<ModelRenderer>().Model!.Bounds.Max.Z);
    }

    private void PutOn(ClothesInfo clothes, ModelRenderer figure)
    {
        string file = clothes is ICustomInfo custom ? custom.GetCustomRiggedModel(dressedType) : clothes.RiggedModelPrefab;
        if (file.Length == 0 || clothes.OccupiedSlots is not [var slot, ..]) return;
        if (slot is ClothesSlot.Body or ClothesSlot.ExternalBody or ClothesSlot.Suit or ClothesSlot.Face)
            figure.Model = World.Models.Combine(figure.Model!, World.Models.Get(file));
        if (clothes.IsCloak) Cloak = Cape.AddTo(GetPlaceholder(ClothesSlot.Cloak)!, Animator, clothes.CloakColours);
        if (GetPlaceholder(slot) is not { } placeholder || accessories.ContainsKey(slot)) return;
        var thing = AddModel(placeholder, clothes.GetName(), file);
        accessories.Add(slot, thing);
        if (clothes.CanopyModel.Length == 0) return;
        Canopy = AddModel(thing, nameof(Canopy), clothes.CanopyModel);
        Canopy.IsActive = false;
    }

    private SceneObject AddModel(SceneObject parent, string name, string file)
    {
        var thing = parent.AddChild(name);
        thing.Layer = Object.Layer;
        thing.Add(new ModelRenderer { Model = World.Models.Get(file) });
        return thing;
    }
}
