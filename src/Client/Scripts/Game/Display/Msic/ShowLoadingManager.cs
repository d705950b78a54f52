namespace Pembra;

/// <summary>
/// The busy overlay. It takes all touches from the first token to the last, and shows a spinner when the wait gets long.
/// A <see cref="TouchHold"/> takes a token and gives it back.
/// </summary>
public class ShowLoadingManager : Component, ITouchHolder
{
    const float Wait_Time = 0.3f;
    static int mIndex;

    public Image background = null!;
    public Image loading = null!;
    public Image innerLoading = null!;
    readonly HashSet<int> lockKeys = [];

    public static ShowLoadingManager? Instance { get => field.IsAlive() ? field : null; private set; }

    protected override void Created()
    {
        innerLoading.Node.Spin(180);
        loading.Node.Spin(-180);
    }

    public static int ShowLoading()
    {
        if (Instance == null)
        {
            ClearIndex();
            Instance = SceneObjectHelper.CreateUI<ShowLoadingManager>("UI/Msic/LockLoading", SceneManager.Instance.mainCanvas.Node)!;
        }
        return Instance.Hold(CreateAutoIndex());
    }

    public static void RemoveLoading(int index) => Instance?.Release(index);

    /// <summary>Steps aside, for a question to the player, and keeps its tokens.</summary>
    public static void SuspendLoading() => Instance?.Node.SetActive(false);

    public static void ResumeLoading() => Instance?.Node.SetActive(true);

    public static int CreateAutoIndex() => ++mIndex;

    public static void ClearIndex() => mIndex = 0;

    int Hold(int token)
    {
        lockKeys.Add(token);
        CallAfter(Wait_Time, () =>
        {
            if (lockKeys.Contains(token)) Reveal();
        });
        return token;
    }

    void Release(int token)
    {
        lockKeys.Remove(token);
        if (lockKeys.Count > 0) return;

        Instance = null;
        Node.SetActive(false);
        Node.Destroy();
    }

    void Reveal()
    {
        loading.Node.SetActive(true);
        innerLoading.Node.SetActive(true);
        background.Color = Shade.Ink with { A = 0.3f };
    }
}
