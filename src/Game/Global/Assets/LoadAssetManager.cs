/*
 * Shares loaded models among helpers, with one container for each model name. Activation registers
 * a helper with its containers and hands over models that are already there; OnFrame delivers the
 * others once their load is done. Deactivation only takes the helper off the lists. Containers
 * without users are dropped in a periodic check, so a model that is soon needed again does not
 * have to be loaded anew.
 */
using Halyard.Engine.Models;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;

namespace Halyard.Game.Global.Assets;

[Singleton]
public sealed class LoadAssetManager : Component, ILoadAssetManager
{
    /// <summary>Seconds of unscaled time between two checks for unused models.</summary>
    public const float ReleaseAssetsPeriod = 30;

    private readonly List<LoadContainer> loadContainers = [];
    private readonly List<string> names = [];
    private double nextRelease = ReleaseAssetsPeriod;

    public void LoadAssetHelperActivated(ILoadAssetHelper loadAssetHelper)
    {
        names.Clear();
        // The list is shared by all activations, so the names are copied below before AssetLoaded
        // runs code that might activate another helper.
        loadAssetHelper.GetAssetNames(names);
        // A helper may name the same model for several of its parts.
        foreach (string name in names.Distinct().ToArray())
        {
            // Only the first user of a name starts a load; later ones join the same task.
            if (Find(name) is not { } container) loadContainers.Add(container = new(name, World.Models.Load(name)));
            container.Helpers.Add(loadAssetHelper);
            if (container.IsLoaded) loadAssetHelper.AssetLoaded(container.Asset.Result, name);
            else container.Waiting.Add(loadAssetHelper);
        }
    }

    public void LoadAssetHelperDeactivated(ILoadAssetHelper loadAssetHelper)
    {
        foreach (var container in loadContainers)
        {
            if (!container.Helpers.Remove(loadAssetHelper)) continue;
            // Without this a load that ends later would still be delivered to a helper that has
            // left.
            container.Waiting.Remove(loadAssetHelper);
            loadAssetHelper.DeInit(container.Name);
        }
    }

    protected override void OnFrame()
    {
        foreach (var container in loadContainers)
            if (container.Waiting.Count > 0 && container.IsLoaded) Deliver(container);
        if (Clock.RealNow < nextRelease) return;
        // Counted from now, so a long frame is not followed by several checks in a row.
        nextRelease = Clock.RealNow + ReleaseAssetsPeriod;
        ReleaseUnusedAssets();
    }

    private LoadContainer? Find(string name)
    {
        foreach (var container in loadContainers)
            if (container.Name == name) return container;
        return null;
    }

    private void Deliver(LoadContainer container)
    {
        foreach (var helper in container.Waiting)
        {
            try
            {
                // A helper whose object has gone by now is passed over.
                if (!helper.HaveMissing()) helper.AssetLoaded(container.Asset.Result, container.Name);
            }
            catch (Exception error)
            {
                // One failing helper must not keep the model from the rest. It is not tried again,
                // as the waiting list is cleared afterwards.
                World.Log.Error($"{helper} can't show {container.Name}.", error);
            }
        }
        container.Waiting.Clear();
    }

    private void ReleaseUnusedAssets()
    {
        // Runs backwards, so that RemoveAt does not shift containers still to be visited.
        for (int i = loadContainers.Count - 1; i >= 0; i--)
        {
            var container = loadContainers[i];
            // Also drops helpers that are gone but still listed, which would otherwise hold the
            // model forever.
            container.Helpers.RemoveAll(static helper => helper.HaveMissing());
            if (container.Helpers.Count > 0) continue;
            loadContainers.RemoveAt(i);
            World.Models.Forget(container.Name);
        }
    }

    /// <summary>A model with its users.</summary>
    private sealed class LoadContainer(string name, Task<Model> asset)
    {
        public string Name { get; } = name;
        public Task<Model> Asset { get; } = asset;
        /// <summary>
        /// False for a failed or cancelled load too, so reading Result behind this test neither
        /// blocks nor throws.
        /// </summary>
        public bool IsLoaded => Asset.IsCompletedSuccessfully;
        public List<ILoadAssetHelper> Helpers { get; } = [];

        /// <summary>Users that have not received it yet.</summary>
        public List<ILoadAssetHelper> Waiting { get; } = [];
    }
}
