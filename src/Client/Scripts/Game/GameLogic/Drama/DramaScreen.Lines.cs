/*
 * Presents the drama line at a given index. setupDramaConfig first stops the voice, timer and
 * tweens of the line before, then sets the scene, works out speaker and words and records them for
 * the log. ShowText comes last, at once when no monster speaks and otherwise as the callback of
 * the portrait's entrance. canShowNextLine is false from the start of this until the call handed
 * to dramaEffect sets it again, or MoveOn does.
 */
namespace Pembra;

// Presenting one line: the scene first, then the portrait, and the words when the portrait has entered.
public partial class DramaScreen
{
    const string StopMusic = "BGM_Drama_Clear", UnknownSpeaker = "???", LineBreak = "<br/>";
    const float PortraitFade = 0.3f;

    /// <summary>Fills in times and names, and cuts the text into its lines.</summary>
    public static string[] extendDramaLine(string text)
    {
        var player = Player.Instance;
        text = LocManager.ReplaceTimeFormat(text).Replace("{Username}", player.Name);
        // Without a leader in the first team the placeholder stays in the text as it is.
        if (player.Team.GetTeamLeader(0, TeamType.pve) is { } leader)
            text = text.Replace("{monstername}", LocManager.MonsterName(leader.DescId));
        // The verbatim string is a backslash and an n as two characters, not a line feed. It
        // divides the text when LineBreak is absent; with both present, LineBreak alone cuts and
        // the other stays in the words.
        return text == "" ? [] : text.Split(text.Contains(LineBreak) ? LineBreak : @"\n");
    }

    /// <summary>How much there is to read: spaces count nothing, a whole tag counts one.</summary>
    public static int GetWordLength(string text)
    {
        IEnumerable<int> Places(char sign) => Enumerable.Range(0, text.Length).Where(i => text[i] == sign);

        // The nth opening sign pairs with the nth closing one, and close minus open takes away a
        // tag's length but one. A text of 11 characters with one space and tags of 3 and 4
        // characters gives 11 - 1 - 2 - 3 = 5.
        return text.Length - Places(' ').Count() - Places('<').Zip(Places('>'), (open, close) => close - open).Sum();
    }

    /// <summary>0 is the player, and stands for the narrator too.</summary>
    static int SpeakerOf(DramaConfig? line) => line is null or { SpeakerId: "" } ? 0 : ConfigNumber.Parse(line.SpeakerId);

    void setupDramaConfig(int index)
    {
        var line = model.DramaLines[index];
        StopVoice();
        StopTimer();
        canShowNextLine = isDramaLinePlayComplete = false;
        KillAllTweens();
        SetScene(line, index);

        int speaker = SpeakerOf(line);
        string name = line.HideSpeakerName ? UnknownSpeaker : speaker > 0 ? LocManager.MonsterName(line.SpeakerId) : Player.Instance.Name;
        string words = string.Join('\n', extendDramaLine(TextOf(line)));
        bool isNamed = speaker >= 0 && line.SpeakerId != "";
        // Going back and then forward passes here again; the count check keeps a line from being
        // logged twice.
        if (index >= logViewModel.Lines.Count) logViewModel.Lines.Add(new(isNamed ? name : "", words));
        logViewModel.EndLineNum = index + 1;

        void Speak() => ShowText(line, isNamed && !line.HideName ? name : null, words);
        // At index 0 there is no line before, so before becomes 0 and no portrait counts as shown.
        var previous = model.DramaLines.ElementAtOrDefault(index - 1);
        int before = SpeakerOf(previous);
        bool isPortraitShown = before > 0 && !noImageList.Contains(before);
        SpeakerImg.SetImageActive(speaker > 0 && isPortraitShown);
        // With no monster speaking the words come at once. A portrait that follows none, or the
        // same speaker with the same emotion, enters directly; a change of speaker or emotion
        // first fades the old portrait out for 0.3 seconds.
        if (speaker <= 0) Speak();
        else if (!isPortraitShown || (before == speaker && previous!.SpeakerEmotion == line.SpeakerEmotion)) Enter(line, Speak);
        else speakerSequence = SpeakerImg.TweenAlpha(0, PortraitFade).OnComplete(() => Enter(line, Speak));
    }

    void SetScene(DramaConfig line, int index)
    {
        if (line.BgImg != "") DramaBytesBG.LoadImageAtPath(GetDramaBackgroundPath(line.BgImg));
        if (line.Bgm != "" && !IsInBattleDrama)
        {
            if (line.Bgm == StopMusic) MusicManager.ClearMusic();
            else MusicManager.LoadAndPlay(line.Bgm);
        }
        bool isReadEnough = !model.NewDrama || index + 1 >= GameConst.NewDramaCanSkipLineCount;
        SkipDrama.Node.SetActive(model.Type != DramaType.Gacha_Drama && isReadEnough);
        DramaLine.text = "";
        HideArrow();
        DramaSpeakerNameGroup.SetActive(false);
        DramaSound.Node.SetActive(false);
        dramaEffect.Setup(line.BgEffect, viewContainer);
        dramaLineEffect.ResumePos();
    }

    string TextOf(DramaConfig line) => model.Type switch
    {
        DramaType.Pve_Drama => LocManager.DramaLineString(line.DescId),
        DramaType.Sub_Drama => LocManager.DramaLineForSub(line.DescId),
        DramaType.Gacha_Drama => LocManager.DramaLineForGacha(line.DescId),
        DramaType.WorldBoss_Drama => LocManager.DramaLineForWorldBoss(line.DescId),
        _ => LocManager.DramaLineStringForEvent(line.DescId),
    };

    void Enter(DramaConfig line, Action entered)
    {
        int speaker = SpeakerOf(line);
        SpeakerImg.SetImageActive(!noImageList.Contains(speaker));
        SpeakerImg.SetIDData(GameConfig.GetDramaSpeakerImg(speaker, line.SpeakerEmotion));
        // Read after SetIDData: a speaker whose image is inactive by now is remembered, and on
        // later lines the portrait stays hidden and needs no fade.
        if (!SpeakerImg.Node.IsActive) noImageList.Add(speaker);
        dramaSpeakerEffect.Excute(line.SpeakerShown, entered);
    }

    string EpisodeTitle()
    {
        if (model.EpisodeId is null or "") return "";
        return model.Type == DramaType.Tower_Drama ? EventManager.TowerEpisodeTitle(model.EpisodeId) : LocManager.DramaTitleString(model.EpisodeId);
    }

    void ShowText(DramaConfig line, string? name, string words)
    {
        DramaSpeakerNameGroup.SetActive(name != null);
        DramaSpeakerNameTxt.text = name ?? "";
        DramaTitle.text = EpisodeTitle().Replace(LineBreak, "\n");
        if (!startVoice(line.Voice)) StartTimer(ReadingTime(words));

        dramaLineTween = DramaLine.TweenText(words, 0);
        dramaEffect.Excute(() => canShowNextLine = true);
        dramaLineEffect.Excute(line.LineEffect);
    }

    /// <summary>True when the text was still on its way.</summary>
    bool CompleteText()
    {
        if (dramaLineTween is not { IsDone: false }) return false;
        dramaLineTween.Complete();
        return true;
    }

    void KillAllTweens()
    {
        dramaEffect.RemoveTween();
        dramaSpeakerEffect.RemoveTween();
        dramaLineEffect.RemoveTween();
        dramaLineTween?.Kill();
        speakerSequence?.Kill();
        nextDramaLineImageTween?.Kill();
    }
}
