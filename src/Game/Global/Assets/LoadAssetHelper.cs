using Halyard.Engine.Models;
using Halyard.Engine.Objects;
using Halyard.Engine.Picture;
using Halyard.Game.Bindora;

namespace Halyard.Game.Global.Assets;

/// <summary>Loads the models of renderers while the object is active, so that instances in a pool hold nothing in memory.</summary>
public sealed class LoadAssetHelper : Component, ILoadAssetHelper
{
    private ILoadAssetManager? manager;

    /// <summary>Renderers and the models that are loaded for them while the object is active.</summary>
    public required IReadOnlyList<(ModelRenderer Renderer, string AssetName)> Models { get; set; }

    public void GetAssetNames(List<string> names)
    {
        foreach (var (_, name) in Models) names.Add(name);
    }

    public void AssetLoaded(Model asset, string assetName) => Show(asset, assetName);

    public void DeInit(string assetName) => Show(null, assetName);

    public bool HaveMissing() => !IsAlive;

    protected override void OnEnable()
    {
        manager ??= GlobalContext.Instance.GetBean<ILoadAssetManager>();
        manager.LoadAssetHelperActivated(this);
    }

    protected override void OnDisable() => manager!.LoadAssetHelperDeactivated(this);

    private void Show(Model? model, string assetName)
    {
        foreach (var (renderer, name) in Models)
            if (name == assetName) renderer.Model = model;
    }
}
