using Halyard.Engine.Scenes;

namespace Halyard.Engine.Objects;

/// <summary>
/// A node of the scene graph with a name, a transform, components and children. Inactive objects get no callbacks and have neither picture nor
/// collider, but they can be found, read and called.
/// </summary>
public sealed class SceneObject
{
    /// <summary>PERF: the lists of all that have no children or components, as most parts of a car have neither. Nobody may add to them.</summary>
    private static readonly List<SceneObject> NoChildren = [];
    private static readonly List<Component> NoComponents = [];

    private List<SceneObject> children = NoChildren;
    private List<Component> components = NoComponents;
    private int layer;

    internal SceneObject(World world, Scene scene, SceneObject? parent, string name)
    {
        World = world;
        Scene = scene;
        Name = name;
        Id = world.NextId();
        Transform = new(this);
        Parent = parent;
        if (parent == null)
        {
            scene.AddRoot(this);
            IsActiveInTree = true;
            return;
        }
        parent.Adopt(this);
        Layer = parent.Layer;
        IsActiveInTree = parent.IsActiveInTree;
        Transform.ParentChanged();
    }

    public World World { get; }
    public Scene Scene { get; private set; }
    public Transform Transform { get; }
    public string Name { get; set; }
    public string Tag { get; set; } = "";

    /// <summary>Unique among all objects and components of a world, never 0.</summary>
    public int Id { get; }

    /// <summary>Index in <see cref="Layers"/>; children start with the layer of their parent.</summary>
    public int Layer
    {
        get => layer;
        set
        {
            if (layer == value) return;
            layer = value;
            Transform.TellWatchers();
        }
    }

    public SceneObject? Parent { get; private set; }
    public IReadOnlyList<SceneObject> Children => children;
    internal List<SceneObject> ChildList => children;
    public IReadOnlyList<Component> Components => components;

    public SceneObject Root
    {
        get
        {
            var root = this;
            while (root.Parent != null) root = root.Parent;
            return root;
        }
    }

    /// <summary>False once the object, or one above it, is destroyed.</summary>
    public bool IsAlive { get; private set; } = true;

    /// <summary>The object's own switch; an ancestor may still keep it inactive.</summary>
    public bool IsActive
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            RefreshActivity();
        }
    } = true;

    public bool IsActiveInTree { get; private set; }

    /// <summary>Index among its siblings. In the interface later siblings are drawn above earlier ones.</summary>
    public int SiblingIndex
    {
        get => Siblings.IndexOf(this);
        set
        {
            var siblings = Siblings;
            siblings.Remove(this);
            siblings.Insert(Math.Clamp(value, 0, siblings.Count), this);
            Find<IPlacedByParent>()?.ParentOrOrderChanged();
        }
    }

    private List<SceneObject> Siblings => Parent?.children ?? Scene.RootList;

    public SceneObject AddChild(string name) => new(World, Scene, this, name);

    /// <summary>Adds a component. On an active object it is created and enabled before this returns, unless a template or scene is being built.</summary>
    public T Add<T>(T component) where T : Component
    {
        component.Attach(this, World.NextId());
        if (components == NoComponents) components = [];
        components.Add(component);
        if (component is IShownBetweenSteps carrier) Transform.SpreadCarrier(carrier);
        World.Lifecycle.Added(component);
        return component;
    }

    public T Add<T>() where T : Component, new() => Add(new T());

    /// <summary>Removes a component at once.</summary>
    public void Remove(Component component)
    {
        if (!components.Remove(component)) throw new ArgumentException($"{component} is not a component of {Name}.", nameof(component));
        if (component is IShownBetweenSteps) Transform.SpreadCarrier(Parent?.Transform.Carrier);
        World.Lifecycle.Removed(component);
    }

    /// <summary>The first component of a class or interface on this object.</summary>
    public T? Find<T>() where T : class
    {
        foreach (var component in components)
            if (component is T found) return found;
        return null;
    }

    public T Get<T>() where T : class => Find<T>() ?? throw new InvalidOperationException($"{Name} has no {typeof(T).FullName}.");

    /// <summary>The nearest component of a class or interface on this object or its ancestors.</summary>
    public T? FindUpwards<T>() where T : class
    {
        for (var place = this; place != null; place = place.Parent)
            if (place.Find<T>() is { } found) return found;
        return null;
    }

    /// <summary>The first component of a class or interface on this object or its descendants, depth first.</summary>
    public T? FindBelow<T>(bool withInactive = false) where T : class
    {
        if (!withInactive && !IsActiveInTree) return null;
        if (Find<T>() is { } own) return own;
        foreach (var child in children)
            if (child.FindBelow<T>(withInactive) is { } found) return found;
        return null;
    }

    /// <summary>Appends all components of a class or interface on this object and its descendants, depth first.</summary>
    public void CollectBelow<T>(List<T> into, bool withInactive = false) where T : class
    {
        if (!withInactive && !IsActiveInTree) return;
        foreach (var component in components)
            if (component is T found) into.Add(found);
        foreach (var child in children) child.CollectBelow(into, withInactive);
    }

    public List<T> AllBelow<T>(bool withInactive = false) where T : class
    {
        var found = new List<T>();
        CollectBelow(found, withInactive);
        return found;
    }

    /// <summary>The first descendant of that name, depth first, inactive ones included.</summary>
    public SceneObject? FindNamed(string name)
    {
        foreach (var child in children)
        {
            if (child.Name == name) return child;
            if (child.FindNamed(name) is { } found) return found;
        }
        return null;
    }

    /// <summary>Moves the object below another one, or to the roots of its scene.</summary>
    public void SetParent(SceneObject? parent, bool keepWorldPose = true)
    {
        if (parent == Parent) return;
        if (parent != null && (parent == this || parent.IsBelow(this)))
            throw new ArgumentException($"{Name} can't hang below itself.", nameof(parent));
        var placed = Find<IPlacedByParent>();
        keepWorldPose &= placed == null;
        var (position, rotation, scale) = keepWorldPose ? (Transform.Position, Transform.Rotation, Transform.Scale) : default;
        Unhook();
        Transform.ParentChanging();
        Parent = parent;
        if (parent == null) Scene.AddRoot(this);
        else
        {
            parent.Adopt(this);
            if (parent.Scene != Scene) MoveTo(parent.Scene);
        }
        Transform.ParentChanged();
        if (keepWorldPose) Transform.Place(position, rotation, scale);
        RefreshActivity();
        placed?.ParentOrOrderChanged();
    }

    public bool IsBelow(SceneObject other)
    {
        for (var above = Parent; above != null; above = above.Parent)
            if (above == other) return true;
        return false;
    }

    public void SetLayer(int layer, bool withChildren)
    {
        Layer = layer;
        if (!withChildren) return;
        foreach (var child in children) child.SetLayer(layer, true);
    }

    /// <summary>
    /// Destroys the object. It counts as gone at once and gets no more steps and frames; the callbacks for its end follow when the frame ends.
    /// </summary>
    public void Destroy()
    {
        if (!IsAlive) return;
        MarkDead();
        World.Lifecycle.Bury(this);
    }

    /// <summary>Lets a root object, with its descendants, outlive every change of scene.</summary>
    public void Keep()
    {
        if (Parent != null) throw new InvalidOperationException($"Only a root object can be kept across scenes, and {Name} lies below {Parent.Name}.");
        if (Scene == World.Scenes.Kept) return;
        Scene.RootList.Remove(this);
        World.Scenes.Kept.AddRoot(this);
        MoveTo(World.Scenes.Kept);
    }

    public override string ToString() => Name;

    /// <summary>Removes the object from its parent's children or the roots of its scene.</summary>
    internal void Unhook()
    {
        var siblings = Siblings;
        // What comes and goes is young and stands near the end, behind all that was there from the start.
        int index = siblings.LastIndexOf(this);
        if (index >= 0) siblings.RemoveAt(index);
    }

    internal void MoveTo(Scene scene)
    {
        Scene = scene;
        foreach (var child in children) child.MoveTo(scene);
    }

    private void Adopt(SceneObject child)
    {
        if (children == NoChildren) children = [];
        children.Add(child);
    }

    private void MarkDead()
    {
        IsAlive = false;
        foreach (var child in children) child.MarkDead();
    }

    private void RefreshActivity()
    {
        bool active = IsActive && (Parent == null || Parent.IsActiveInTree);
        if (active == IsActiveInTree) return;
        SpreadActivity(active);
        World.Lifecycle.Refresh(this);
    }

    private void SpreadActivity(bool active)
    {
        IsActiveInTree = active;
        foreach (var child in children)
            if (child.IsActive && child.IsActiveInTree != active) child.SpreadActivity(active);
    }
}
