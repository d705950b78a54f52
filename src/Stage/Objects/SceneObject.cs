namespace Stage;

/// <summary>A named node of the scene: it has children, components, a place in space and a rectangle.</summary>
public sealed partial class SceneObject : IMortal
{
    // Hooks may rebuild the tree that is being walked, so walks first copy it to the top of this stack.
    static readonly List<Component> Walk = [];

    internal readonly List<SceneObject> ChildList = [];
    internal readonly List<Component> ComponentList = [];
    bool activeSelf = true, isDying;
    readonly bool isInert;

    public SceneObject(string name, SceneObject? parent = null) : this(name, parent, inert: false) => Join(parent);

    /// <summary>An object outside the world, whose components get no hooks.</summary>
    internal SceneObject(string name, SceneObject? parent, bool inert)
    {
        Name = name;
        isInert = inert;
        Layer = parent?.Layer ?? 0;
    }

    public string Name { get; set; }
    public SceneObject? Parent { get; private set; }
    public IReadOnlyList<SceneObject> Children => ChildList;
    public IReadOnlyList<Component> Components => ComponentList;
    public string Path => Parent is null ? Name : $"{Parent.Path}/{Name}";

    /// <summary>0 to 31; a camera shows the layers of its mask.</summary>
    public int Layer { get; set; }

    /// <summary>The template whose root this is.</summary>
    public Template? Template { get; internal set; }

    /// <summary>A root object that outlives scene changes.</summary>
    public bool IsPersistent { get; set; }

    /// <summary>Its own switch. It shows only while those of all its parents are on too: <see cref="IsActive"/>.</summary>
    public bool ActiveSelf => activeSelf;

    public bool IsActive { get; private set; }

    /// <summary>It will be destroyed at the end of this frame.</summary>
    public bool IsDoomed { get; private set; }

    public bool IsDestroyed { get; private set; }

    /// <summary>The place among its siblings, which is also the drawing order.</summary>
    public int SiblingIndex
    {
        get => Siblings.IndexOf(this);
        set
        {
            if (!Siblings.Remove(this)) return;
            Siblings.Insert(Math.Clamp(value, 0, Siblings.Count), this);
            Parent?.Tell(Hook.ChildrenChanged);
        }
    }

    // What drawing and hit tests ask of every object in every frame.
    internal Graphic? Graphic { get; private set; }
    internal CanvasGroup? Group { get; private set; }
    internal Mask? Mask { get; private set; }
    internal Canvas? Canvas { get; private set; }

    List<SceneObject> Siblings => Parent?.ChildList ?? World.RootObjects;

    public void SetActive(bool active)
    {
        if (activeSelf == active) return;
        activeSelf = active;
        RefreshActivity();
        Parent?.Tell(Hook.ChildrenChanged);
    }

    /// <summary>Switches it off and on, so that its emitters and clips play from their beginning.</summary>
    public void Replay()
    {
        SetActive(false);
        SetActive(true);
    }

    public void MoveToFront() => SiblingIndex = int.MaxValue;

    public void MoveToBack() => SiblingIndex = 0;

    /// <summary>Becomes the last child, keeping either its place in the world or its anchored position, rotation and scale.</summary>
    public void SetParent(SceneObject? parent, bool keepWorldPlace = false)
    {
        if (parent == Parent || isDying) return;
        if (parent?.IsWithin(this) == true) throw new InvalidOperationException($"{Path} cannot become a child of {parent.Path}");

        var (position, rotation, scale, size) = keepWorldPlace ? (Position, Rotation, WorldScale, Size) : default;
        Leave();
        Enter(parent);
        if (keepWorldPlace)
        {
            Size = size;
            Position = position;
            Rotation = rotation;
            var outer = parent?.WorldScale ?? Vector3.One;
            if (outer.X * outer.Y * outer.Z != 0) LocalScale = scale / outer;
        }
        Arrive();
    }

    /// <summary>Adds a component; on an active object its creation hook has run when this returns.</summary>
    public T Add<T>() where T : Component, new() => Add(new T());

    public T Add<T>(T component) where T : Component
    {
        Attach(component);
        if (IsDestroyed) component.DestroyComponentNow();
        else component.Reconcile();
        return component;
    }

    public T GetOrAdd<T>() where T : Component, new() => Get<T>() ?? Add<T>();

    /// <summary>At the end of the frame, with all that is below it. It works until then.</summary>
    public void Destroy()
    {
        if (IsDoomed || isDying) return;
        IsDoomed = true;
        World.Doomed.Enqueue(this);
    }

    public void DestroyAfter(float seconds) => Add<Fuse>().CallAfter(seconds, Destroy);

    public void DestroyChildren()
    {
        foreach (var child in ChildList) child.Destroy();
    }

    public void DestroyNow()
    {
        if (isDying) return;
        int first = Walk.Count;
        Condemn();
        int end = Walk.Count;
        for (int i = first; i < end; i++) Walk[i].Retire();
        for (int i = first; i < end; i++) Walk[i].Finish();
        Walk.RemoveRange(first, end - first);
        Bury();
        Leave();
    }

    public override string ToString() => Path;

    internal void Attach(Component component)
    {
        component.AttachTo(this);
        ComponentList.Add(component);
        switch (component)
        {
            case Graphic graphic: Graphic = graphic; break;
            case CanvasGroup group: Group = group; break;
            case Mask mask: Mask = mask; break;
            case Canvas canvas: Canvas = canvas; break;
        }
    }

    internal void Detach(Component component)
    {
        ComponentList.Remove(component);
        Graphic = Get<Graphic>();
        Group = Get<CanvasGroup>();
        Mask = Get<Mask>();
        Canvas = Get<Canvas>();
    }

    /// <summary>Hangs an object that has no hooks running yet below a parent, quietly.</summary>
    internal void Enter(SceneObject? parent)
    {
        Parent = parent;
        Siblings.Add(this);
        Moved();
        Refit();
    }

    /// <summary>Brings a finished tree into the world.</summary>
    internal void Join(SceneObject? parent)
    {
        Enter(parent);
        Arrive();
    }

    // A late callback may hang something below an object that is gone; nobody would ever destroy it there.
    void Arrive()
    {
        if (Parent is { IsDestroyed: true }) DestroyNow();
        else RefreshActivity();
        Parent?.Tell(Hook.ChildrenChanged);
    }

    void Leave()
    {
        Siblings.Remove(this);
        Parent?.Tell(Hook.ChildrenChanged);
    }

    void Tell(Hook hook)
    {
        if (!IsActive) return;
        for (int i = 0; i < ComponentList.Count; i++)
            if (ComponentList[i].IsLive) ComponentList[i].Run(hook);
    }

    void RefreshActivity()
    {
        int first = Walk.Count;
        SpreadActivity();
        int end = Walk.Count;
        for (int i = first; i < end; i++) Walk[i].Reconcile();
        Walk.RemoveRange(first, end - first);
    }

    void SpreadActivity()
    {
        // A tree that is still being built has a root that stands nowhere; it stays inactive until it joins.
        bool active = activeSelf && !isInert && !IsDestroyed && (Parent?.IsActive ?? World.RootObjects.Contains(this));
        if (active == IsActive) return;
        IsActive = active;
        Walk.AddRange(ComponentList);
        foreach (var child in ChildList) child.SpreadActivity();
    }

    void Condemn()
    {
        isDying = true;
        Walk.AddRange(ComponentList);
        foreach (var child in ChildList) child.Condemn();
    }

    void Bury()
    {
        // What a destruction hook hung on a dying object goes with it; from here on nothing more is taken.
        IsDestroyed = true;
        IsActive = false;
        for (int i = ChildList.Count - 1; i >= 0; i--)
        {
            if (i >= ChildList.Count) continue;
            if (ChildList[i].isDying) ChildList[i].Bury();
            else ChildList[i].DestroyNow();
        }
        for (int i = ComponentList.Count - 1; i >= 0; i--)
        {
            if (i >= ComponentList.Count) continue;
            var component = ComponentList[i];
            component.Retire();
            component.Finish();
            component.Bury();
        }
    }

    sealed class Fuse : Component;
}
