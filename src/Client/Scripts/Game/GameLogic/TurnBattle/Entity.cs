namespace Pembra;

public enum DamageType { ATTACK_DAMAGE = 1, ATTACK_CHIT_DAMAGE, SKILL_DAMAGE, SKILL_CHIT_DAMAGE, POISION_DAMAGE, BURN_DAMAGE }

/// <summary>One side of a turn battle. Its hit points and the actions that it is playing hang on it as components.</summary>
public class Entity : Component
{
    public HPViewComponent HPView = null!;

    readonly OrderedDictionary<string, EntityComponent> components = [];
    readonly List<EntityComponent> updateContainer = [];

    public string EntityKey { get; set; } = "";
    public HpComponent HPData { get; private set; } = null!;

    /// <summary>A key that is taken keeps its first component.</summary>
    public void AddEntityComponent(EntityComponent component)
    {
        if (components.ContainsKey(component.GetKey())) return;
        component.OnAdded(this);
        components[component.GetKey()] = component;
    }

    public void RemoveEntityComponent(EntityComponent component)
    {
        if (components.Remove(component.GetKey(), out var stored)) stored.OnRemoved();
    }

    /// <summary>What is attached during this step is first stepped in the next frame.</summary>
    public void UpdateEntity(float dt)
    {
        updateContainer.Clear();
        foreach (var (_, component) in components) updateContainer.Add(component);
        foreach (var component in updateContainer) component.Update(dt);
        updateContainer.Clear();
    }

    public void CreateHP(int current, int total)
    {
        HPData = new() { CurrentHP = current, TotalHP = total };
        AddEntityComponent(HPData);
        HPView.InitComponent(HPData);
    }

    public virtual void Damage(int damage, DamageType type) => ShowCurrentHP(Math.Max(0, HPData.CurrentHP - damage));

    public virtual void ShowCurrentHP(int current)
    {
        HPData.CurrentHP = current;
        HPView.UpdateBar(isInit: false);
    }
}
