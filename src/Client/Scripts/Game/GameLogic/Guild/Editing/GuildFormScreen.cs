/*
 * Wires the fields and buttons that creating and editing share, and keeps the subclass's Confirm
 * behind the checks. Leaving the name field runs CheckName, which asks the server whether the name
 * is free; pressing the button runs IsNameSound and Fits on what is typed, and only then Confirm.
 * The label below the name carries the width hint, the approval and the complaint that a name is
 * taken, each replacing the last.
 */
namespace Pembra;

/// <summary>What founding and editing a guild both ask for: name, manifesto, language, and whether anybody may walk in.</summary>
public abstract class GuildFormScreen : SceneScreen
{
    public InputField CreateGuildTitleInput = null!, CreateGuildEnounceInput = null!;
    public LocText CreateGuildTitleLimitTxt = null!, CreateGuildEnounceLimitTxt = null!;
    public Button LanguageDropdown = null!, CreateBtn = null!;
    public Text LanguageTxt = null!;
    public Toggle PublicToggle = null!;

    /// <summary>
    /// Trimmed, so it can differ from the field's own text; the checks and the requests use this
    /// one.
    /// </summary>
    protected string TypedName => CreateGuildTitleInput.text.Trim();

    /// <summary>The name that needs no check.</summary>
    protected virtual string CurrentName => "";

    /// <summary>A locale code.</summary>
    protected string Language
    {
        // The empty initial value goes straight into the backing field. The setter, which needs
        // the label and the table of languages, first runs when a subclass assigns a locale.
        get;
        set
        {
            field = value;
            LanguageTxt.text = LocManager.languageLocaleTranslation[value];
        }
    } = "";

    public override void Init()
    {
        base.Init();
        IsContentScreen = true;
        CreateGuildTitleInput.CharacterLimit = GuildRules.NameWidth;
        CreateGuildEnounceInput.CharacterLimit = GuildRules.TextWidth;
        // A new keystroke brings the width hint back, because an earlier verdict was about another
        // name.
        CreateGuildTitleInput.Changed += _ => ShowNameLimit();
        CreateGuildTitleInput.EndEdit += _ => CheckName();
        LanguageDropdown.Click += ChooseLanguage;
        CreateBtn.Click += () =>
        {
            // An empty name only puts the cursor in its field. The checks stop at the first that
            // fails, so the manifesto is not judged until the name is sound.
            if (TypedName == "") CreateGuildTitleInput.Activate();
            else if (IsNameSound() && Fits(CreateGuildEnounceInput, "guild_enounce_label")) Confirm();
        };
    }

    public override void CreateChildren()
    {
        base.CreateChildren();
        ShowNameLimit();
        CreateGuildEnounceLimitTxt.SetLocale("guild_enounce_limit_label", "num", GuildRules.TextWidth);
    }

    /// <summary>Says so when the text is too wide.</summary>
    protected static bool Fits(InputField input, string labelKey)
    {
        if (!input.IsInputCharacterReachLimits()) return true;
        string complaint = VLoc.T2("dialog", "player_name_over_length", "num", input.CharacterLimit);
        Notices.Insistent("title_notice", "", "btn_ok").SetMessageText(LocManager.Labelled(LocManager.DialogString(labelKey), complaint));
        return false;
    }

    /// <summary>The button was tapped, and name and manifesto are sound.</summary>
    protected abstract void Confirm();

    protected void ShowNameTaken()
    {
        CreateGuildTitleLimitTxt.SetLocale("guild_name_already_exists");
        CreateGuildTitleInput.Activate();
    }

    void ShowNameLimit() => CreateGuildTitleLimitTxt.SetLocale("guild_name_create_limit_label", "num", GuildRules.NameWidth);

    void CheckName()
    {
        string name = TypedName;
        // IsNameSound stands last because it may open a window, which an empty or unchanged name
        // must not do. Case is ignored: with "Wolves" as the current name, "wolves" is not asked
        // about.
        if (name == "" || name.Equals(CurrentName, StringComparison.OrdinalIgnoreCase) || !IsNameSound()) return;
        GuildManager.Instance.CheckUniqueGuildName(name, isFree =>
        {
            // The answer can come late. If "Wolf" was asked about and the field now says "Wolves",
            // the verdict is dropped.
            if (!this.IsAlive() || name != TypedName) return;
            if (isFree) CreateGuildTitleLimitTxt.SetLocale("guild_name_check_ok");
            else ShowNameTaken();
        });
    }

    bool IsNameSound()
    {
        if (PopupManager.Instance.AnyOpenDialogs()) return false; // one tap has left the field and pressed the button
        if (!TypedName.Any(TextRules.IsUnfit)) return Fits(CreateGuildTitleInput, "guild_name_create_label");
        Notices.Insistent("title_notice", "input_with_special_character_label", "btn_ok").AskedBy(this)
            .SetButtonCallbacks(() => CreateGuildTitleInput.text = string.Concat(TypedName.Where(letter => !TextRules.IsUnfit(letter))));
        return false;
    }

    void ChooseLanguage() => PopupManager.Open<SelectLocaleView>("UI/Guild/SelectLocaleView", chooser =>
    {
        chooser.AskedBy(this).CloseDelegate = () =>
        {
            // A null SelectLocale keeps the present language.
            if (chooser.SelectLocale is { } chosen && this.IsAlive()) Language = chosen;
        };
    });
}
