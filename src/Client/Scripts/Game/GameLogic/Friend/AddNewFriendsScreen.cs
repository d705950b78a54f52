namespace Pembra;

/// <summary>The search for players on a screen of its own.</summary>
public class AddNewFriendsScreen : SceneScreen
{
    public override void Init()
    {
        base.Init();
        IsContentScreen = true;
    }
}
