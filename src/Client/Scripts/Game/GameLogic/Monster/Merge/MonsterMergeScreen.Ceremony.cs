/*
 * Plays the ceremony after a server reply as a chain of steps. Merge and maga go through Gather,
 * Melt, Fly, Succeed, Flash and Finish; unmerge goes through LiftBothCards, Split, Flash and
 * Finish. CallAfter and tween callbacks lead from step to step, and Keep registers tweens so that
 * StopSteps can end them. animationStarted, animationSkipped and canBack decide what a tap does;
 * EndCeremony resets them and brings back the everyday screen.
 */
namespace Pembra;

// Night falls, the materials circle the target, melt and fly into it. Each step starts the next; a skip stops them all.
public partial class MonsterMergeScreen
{
    const float MoveSeconds = 1, FlySeconds = 0.6f, LongestFlyDelay = 0.5f, SplitSeconds = 0.3f, FlashSeconds = 0.8f;
    const float RingRadius = 240, RingSwirl = 1.2f, SplitX = 150;    // the swirl in radians

    Vector3 Centre => MagicCircle.Position;

    /// <summary>
    /// Once canBack is set, this clears the maga target and refreshes the screen. Before that it
    /// jumps to the final picture, and a second call is ignored.
    /// </summary>
    public void skipAnimate()
    {
        if (canBack)
        {
            selectMagaTargetMonster = null;
            OnRefresh();
            return;
        }
        if (animationSkipped) return;

        animationSkipped = true;
        // Must come before Place and Flash: a running tween would move the cards again, and Flash
        // schedules Finish with a call that would be cancelled too.
        StopSteps();
        foreach (var cell in CurrentArea.Materials) cell.Body.SetActive(false);
        Place(CurrentArea.TargetCell.Node, currentIndex == UnmergeTab ? -SplitX : 0);
        if (currentIndex == UnmergeTab)
        {
            Place(SplitHolder, SplitX);
            ShowBothCards();
        }
        else if (currentIndex == MagaTab) Cheer();
        Flash();

        void Place(SceneObject card, float x)
        {
            card.Position = Centre + Vector3.UnitX * x;
            card.Scale = CurrentArea.CeremonyScale;
        }
    }

    void doMergeAnimation()
    {
        // Comes before the alive check, so the back key is released even when the screen is gone.
        MergeCalls.ReleaseBackKey();
        if (!this.IsAlive()) return;

        animationStarted = true;
        overlayPulse?.Kill();
        prepareForAnimation(show: false);
        CallAfter(0.3f, currentIndex == UnmergeTab ? LiftBothCards : Gather);
    }

    /// <param name="show">The everyday screen; else the stage of the ceremony.</param>
    void prepareForAnimation(bool show)
    {
        TopBar.SetActive(show);
        ShowTitleBar(show);
        CurrentArea.ShowFurniture(show);
        NotificationCenter.RaiseShowMenu(show ? MenuShowType.MENU_SHOW_ALL : MenuShowType.MENU_HIDE_ALL);
        foreach (var part in (SceneObject[])[Night, MagicCircle, SkipBtn.Node, SkipHint]) part.SetActive(!show);
        ExceedBadge.SetActive(false);
    }

    void EndCeremony()
    {
        StopSteps();
        animationStarted = animationSkipped = canBack = false;
        SceneObject[] effects =
            [BigSuccessEffect, SuccessEffect, MagaSuccessEffect, AbsorbEffect,
                PrizeTxt.Node, TouchScreenTxt.Node, UnmergeTouchScreenTxt.Node];
        foreach (var effect in effects) effect.SetActive(false);
        prepareForAnimation(show: true);
        CreateFlash();
    }

    void CreateFlash()
    {
        // Made ahead and kept hidden, as Finish gives the last one away; one that is still there
        // is used again.
        flashEffect ??= SceneObjectHelper.AddChild(SceneManager.Instance.tipsLayer, FlashTemplate);
        flashEffect?.SetActive(false);
    }

    void StopSteps()
    {
        CancelCalls();
        foreach (var tween in ceremonyTweens) tween.Kill();
        ceremonyTweens.Clear();
    }

    /// <summary>
    /// New ceremony tweens should go through here, or StopSteps won't end them.
    /// </summary>
    Tween Keep(Tween tween)
    {
        ceremonyTweens.Add(tween);
        return tween;
    }

    Tween Lift(SceneObject card) => Keep(this.Sequence()
        .Join(card.TweenPosition(Centre, MoveSeconds).Eased(Ease.InOutSine))
        .Join(card.TweenScale(CurrentArea.CeremonyScale, MoveSeconds).Eased(Ease.InOutSine)));

    void Gather()
    {
        Lift(CurrentArea.TargetCell.Node);
        // Reads the cells, as the selection is already empty by now. At least one must be filled,
        // or no countdown would lead on to Succeed.
        var cells = CurrentArea.FilledCells.ToList();
        foreach (var (index, cell) in cells.Index())
        {
            var from = cell.Body.Position;
            // Spreads the cells evenly round the circle from a quarter turn: four cells end at 90,
            // 0, -90 and -180 degrees.
            float angle = MathF.Tau * (0.25f - (float)index / cells.Count);
            Keep(Tween.Between(cell, 0, 1, MoveSeconds, share =>
            {
                // The card starts 1.2 radians ahead of its final angle and loses that lead on the
                // way, while the steeper OutExpo carries it out to the ring early.
                var (sin, cos) = MathF.SinCos(angle + RingSwirl * (1 - Ease.OutSine.At(share)));
                cell.Body.Position = Vector3.Lerp(from, Centre + new Vector3(cos, sin, 0) * RingRadius, Ease.OutExpo.At(share));
            }).Eased(Ease.Linear));
            cell.DoDianliangAnimation(true);
        }
        // Melting starts while the cards still move. 0.4 seconds, 0.1 of shrinking and 0.6 of
        // waiting make 1.1, so the orbs set off after the 1 second ride has ended.
        CallAfter(0.4f, () => Melt(cells));
    }

    void Melt(List<MonsterMergeMaterialItemRender> cells)
    {
        int left = cells.Count;
        foreach (var cell in cells)
        {
            cell.DoDianliangAnimation(false);
            Keep(cell.DoFlyAnimation(flies: true, () =>
            {
                if (--left == 0) CallAfter(0.6f, () => Fly(cells));
            }));
        }
    }

    void Fly(List<MonsterMergeMaterialItemRender> cells)
    {
        // Random delays mix up the landings, so a countdown finds the last one, whichever cell it
        // belongs to.
        int left = cells.Count;
        foreach (var cell in cells)
        {
            float delay = RandomUtil.Range(0, LongestFlyDelay);
            // Follows the orb's own delay: at 0.2 the sound comes after 0.5 seconds and the orb
            // lands after 0.8.
            CallAfter(Math.Max(delay, 0.05f) + 0.3f, () => MusicManager.PlayUISound("SE_UI_merge_2_fly"));
            Keep(cell.FlyEffect.TweenPosition(Centre, FlySeconds).Delayed(delay).Eased(Ease.InBack).OnComplete(() =>
            {
                cell.FlyEffect.SetActive(false);
                Gulp();
                if (--left == 0) Succeed();
            }));
        }
    }

    void Gulp()
    {
        AbsorbEffect.Replay();
        // At a ceremony scale of 1.1 the card jumps to about 1.25 and settles back.
        Keep(CurrentArea.TargetCell.Node.TweenScale(CurrentArea.CeremonyScale, 0.18f).From(CurrentArea.CeremonyScale * 1.14f));
    }

    void Succeed()
    {
        bool isBig = currentIndex == EnhanceTab && mergeResult.bigSucess > 0;
        if (currentIndex == EnhanceTab) (isBig ? BigSuccessEffect : SuccessEffect).SetActive(true);
        else Cheer();
        CallAfter(isBig ? 0.15f : 0.05f, Flash);
    }

    /// <summary>For the two tabs that end here; a merge is cheered on its result screen.</summary>
    void Cheer()
    {
        // Must look before switching the effect on. It stays on until EndCeremony, so a skip after
        // Split doesn't play the sound twice.
        if (!MagaSuccessEffect.ActiveSelf) MusicManager.PlayUISound("SE_UI_merge_3_suc1");
        MagaSuccessEffect.SetActive(true);
    }

    void LiftBothCards()
    {
        var first = UnmergeArea.TargetCell.Node;
        SplitHolder.Position = first.Position;
        SplitHolder.Scale = 1;
        SplitCard.setData(unmergeSplitMonster);
        Lift(first);
        Lift(SplitHolder).OnComplete(() =>
        {
            SplitHolder.SetActive(true);
            UnmergeCard.ShowDianliang(true);
            SplitCard.ShowDianliang(true);
            Keep(first.ShakePosition(0.45f, new Vector3(9, 3, 0), swings: 14));
        });
        // The ride takes 1 second and the shake 0.45, so the split comes just after both.
        CallAfter(1.5f, Split);
    }

    void Split()
    {
        ShowBothCards();
        Keep(UnmergeArea.TargetCell.Node.TweenPosition(Centre - Vector3.UnitX * SplitX, SplitSeconds).Eased(Ease.OutBack));
        Keep(SplitHolder.TweenPosition(Centre + Vector3.UnitX * SplitX, SplitSeconds).Eased(Ease.OutBack));
        CallAfter(0.05f, Flash);
    }

    void ShowBothCards()
    {
        SplitHolder.SetActive(true);
        UnmergeCard.setData(selectUnmergeTargetMonster);
        SplitCard.setData(unmergeSplitMonster);
        Cheer();
    }

    void Flash()
    {
        if (currentIndex != MagaTab) flashEffect?.SetActive(true);
        CallAfter(0.1f, Finish);
    }

    void Finish()
    {
        // The old flash plays out on its own; with the field cleared, CreateFlash makes a new one
        // for the next ceremony.
        flashEffect?.DestroyAfter(FlashSeconds);
        flashEffect = null;
        checkTargetMonsterLimit = true;
        SkipHint.SetActive(false);
        if (currentIndex == EnhanceTab)
        {
            // A merge leaves for its result screen here, so canBack isn't set and no tap hint
            // appears.
            PushScreen(MonsterSceneType.Merge_Result_SCREEN, mergeResult);
            return;
        }

        if (currentIndex == MagaTab) MagaArea.TargetCell.setData(newMaga);
        PrizeTxt.text = (currentIndex == MagaTab ? newMaga : unmergeSplitMonster)?.Config.NameStr ?? "";
        PrizeTxt.Node.SetActive(true);
        CallAfter(0.3f, ShowTapHint);
    }

    void ShowTapHint()
    {
        var hint = currentIndex == UnmergeTab ? UnmergeTouchScreenTxt : TouchScreenTxt;
        hint.Node.SetActive(true);
        Keep(hint.TweenAlpha(0.6f, 0.8f).From(1).Looped(kind: LoopKind.Yoyo));
        // From now on skipAnimate leaves the ceremony instead of skipping.
        canBack = true;
    }
}
