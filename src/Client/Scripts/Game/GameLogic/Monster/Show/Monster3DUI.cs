namespace Pembra;

/// <summary>Stands a monster's model in the 3D scene, in front of the canvas, for as long as it lives.</summary>
public class Monster3DUI : Component
{
    SceneObject? monster3D;

    protected override void Destroyed()
    {
        if (SceneManager.Exists) SceneManager.Instance.HideEnvironment();
        monster3D?.Destroy();
    }

    public void SetData(MonsterModel monster)
    {
        if (MonsterModelLoader.Load(monster.Prefab) is not { } unit) return;

        SceneManager.Instance.ShowModelEnvironment();
        monster3D?.Destroy();
        monster3D = MonsterDetails3DModel.CreateModel(unit, null);
        if (monster3D != null)
        {
            monster3D.Position = new(1.7f, 0, 0);
            monster3D.LocalAngles = new(0, 130, 0);
            monster3D.Scale = 1.5f;
        }
    }
}
