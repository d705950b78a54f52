/*
 * Ties a card to the tutorial's dream battle. ShowMessageTip and CheckGuide set a guide's key and
 * stop the battle through WaitForGuide; HideMessageTip, or a tap that IsBlockedByGuide lets
 * through, resumes it. The flags bossSkill and tipEnd decide whether a tap still has to wait for a
 * guide.
 */
namespace Pembra;

// In the tutorial's dream the cards teach their own use.
public partial class MonsterUIController
{
    const string TeachingMonster = "47";

    bool IsStarter => monster != null && FTUEMonsterHelper.IsInitMonster(monster.Data);

    void LockMonsterSkill() => bossSkill = true;

    void ShowMessageTip()
    {
        if (!IsStarter) return;
        SetGuideModuleKey(GuideConst.M_BATTLE_WAVE1_TIP);
        WaitForGuide();
    }

    void HideMessageTip()
    {
        if (IsStarter) manager.ResumeBattle();
        tipEnd = true;
    }

    void CheckGuide()
    {
        if (manager.GetDreamBattle() is not { } dream || monster?.Data.DescId != TeachingMonster) return;
        if (!dream.CanFirstGuide && !dream.CanSecondGuide) return;
        SetGuideModuleKey(dream.CanFirstGuide ? GuideConst.M_BATTLE_WAVE1_SKILL1 : GuideConst.M_BATTLE_WAVE1_SKILL2);
        AddGuide(GuideConst.T_BATTLE_WAVE_SKILL_SELECT, Node);
        WaitForGuide();
    }

    void WaitForGuide()
    {
        IsModuleReady = true;
        manager.StopBattle();
    }

    // The tap that a guide asks for also lets the dream go on.
    bool IsBlockedByGuide()
    {
        if (manager.GetDreamBattle() is not { } dream) return false;
        // The lock wins: bossSkill blocks the tap even after the tip has ended, while tipEnd alone
        // lets it pass without touching the battle.
        if (bossSkill || tipEnd) return bossSkill;
        if (!IsModuleReady || !FTUELayerManager.HasTouchRect) return true;
        if (dream.CanFirstGuide) dream.WaitWave1ForNextDrop();
        else if (dream.CanSecondGuide) dream.WaitWave1ForNextTip();
        manager.ResumeBattle();
        return false;
    }
}
