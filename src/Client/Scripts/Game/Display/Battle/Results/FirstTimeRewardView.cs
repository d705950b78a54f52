/*
 * Opens a dialog on either a monster card or an item, with the current music paused for as long as
 * it is up. Show picks the side and fills it in; Created pauses the music and onExit resumes it.
 * The hardware back button does nothing, so the player leaves through ExitBtn, where the voice is
 * also ended.
 */
namespace Pembra;

/// <summary>Presents the reward of a first clear in silence: a monster that greets the player, or a thing and what it is.</summary>
public class FirstTimeRewardView : BaseDialog, IHardwareBackButtonHandler
{
    const float VoiceDelay = 0.2f;

    public SceneObject CardRewardGo = null!, ItemRewardGo = null!, CardHolderGo = null!, ItemHolder = null!;
    public Text CardNameTxt = null!, ItemNameTxt = null!, ItemDescTxt = null!;
    public Button ExitBtn = null!;

    SoundEffectComponent? monsterMeetSec;

    public static FirstTimeRewardView Show(BattleReward reward, MonsterModel? monster) => Show(new() { FirstReward = reward, MonsterReward = monster });

    public static FirstTimeRewardView Show(FirstTimeRewardModel model) =>
        PopupManager.Open<FirstTimeRewardView>("UI/Battle/FirstTimeRewardView", view =>
        {
            // A card needs both the Monster type and a MonsterReward. A monster reward without its
            // model is shown as an item instead, so FirstReward has to be set in either case.
            bool isCard = model is { FirstReward.Type: RewardType.Monster, MonsterReward: not null };
            view.CardRewardGo.SetActive(isCard);
            view.ItemRewardGo.SetActive(!isCard);
            if (isCard) view.ShowCard(model.MonsterReward!);
            else view.ShowItem(model.FirstReward!);
        });

    protected override void Created()
    {
        ExitBtn.Click += onExit;
        MusicManager.Instance.CurrentMusic?.Pause();
    }

    public void OnHardwareBackButtonPressed() { }

    void ShowCard(MonsterModel monster)
    {
        var card = SceneObjectHelper.CreateScaleToParentUI<MonsterHDItemRender>("UI/Monster/MonsterHDItemRender", CardHolderGo)!;
        card.setData(monster);
        card.ShowCardInfo(!monster.IsMaga(), showNew: true);
        CardNameTxt.text = monster.Config.NameStr;
        MusicManager.PlayUISound("SE_UI_Gacha_3");
        // The voice starts 0.2 s after the card's sound, and its component is kept so that onExit
        // can end it.
        CallAfter(VoiceDelay, () => monsterMeetSec = monster.PlayMeetVoice());
    }

    void ShowItem(BattleReward reward)
    {
        // The icon leaves out the count because the name below carries it.
        RewardIcon.Show(reward, ItemHolder, counted: false);
        ItemNameTxt.text = Numbers.Counted(reward.GetItemLocName(), reward.RewardCount);
        ItemDescTxt.text = LocText.WithLineBreaks(reward.GetItemLocDesc());
        // Rewards of other types show their name alone.
        ItemDescTxt.Node.SetActive(reward.Type == RewardType.Item);
    }

    void onExit()
    {
        // The field is still null for items, and for a monster whose voice has not started; a
        // voice that has already ended needs no stopping either.
        if (monsterMeetSec.IsAlive()) monsterMeetSec.FinishNoCallback();
        PopupManager.RemoveDialog(this);
        MusicManager.Instance.CurrentMusic?.UnPause();
    }
}
