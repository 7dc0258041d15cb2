using Halyard.Engine.Objects;
using Halyard.Game.Common.Pools;

namespace Halyard.Game.Bindora;

/// <summary>A pooled instance whose components are beans, with its position in the tree of masters and slaves.</summary>
internal sealed class PrototypeCopy
{
    public PrototypeCopy(PooledCopy pooled)
    {
        Pooled = pooled;
        Beans = pooled.Object.AllBelow<IBean>(withInactive: true);
        foreach (var bean in Beans)
            foreach (var type in BeanClass.Of(bean).BeanTypes) LocalContext.Add(type, bean);
    }

    public PooledCopy Pooled { get; }
    public SceneObject Object => Pooled.Object;
    public IReadOnlyList<IBean> Beans { get; }

    /// <summary>Beans that this instance and its slaves see before anything else.</summary>
    public MultiMap<Type, IBean> LocalContext { get; } = new();

    public PrototypeCopy? Master { get; private set; }
    public List<PrototypeCopy> Slaves { get; } = [];

    public void Serve(PrototypeCopy? master)
    {
        Master?.Slaves.Remove(this);
        Master = master;
        Master?.Slaves.Add(this);
    }
}
