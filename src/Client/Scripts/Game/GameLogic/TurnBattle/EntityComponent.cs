namespace Pembra;

/// <summary>Something that hangs on an <see cref="Entity"/> under a key, and is stepped with it.</summary>
public class EntityComponent
{
    public const string Key = "base_comp";

    public string AutoKey { get; protected set; } = "";

    /// <summary>None while it is not attached.</summary>
    protected Entity? entity { get; private set; }

    public virtual string GetKey() => Key;
    public virtual void OnAdded(Entity owner) => entity = owner;
    public virtual void OnRemoved() => entity = null;
    public virtual void Update(float dt) { }
}

public class HpComponent : EntityComponent
{
    public int CurrentHP { get; set; }
    public int TotalHP { get; set; }

    public override string GetKey() => "HP_COMP";
}
