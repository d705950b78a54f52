/*
 * Gives story screens the numbers that UIScene pushes and the template paths it loads for them,
 * read by reflection in SetSceneType.
 */
using System.Runtime.Serialization;

namespace Pembra;

/// <summary>The screens of the story, each with its template below "UI/".</summary>
public enum DramaSceneType
{
    /// <summary>
    /// CreateRoot opens number 1, so the entry screen has to keep it.
    /// </summary>
    [EnumMember(Value = "Drama/StoryScreen")] STORY_SCREEN = 1,
    [EnumMember(Value = "Drama/ChapterScreen")] CHAPTER_SCREEN = 2,
    [EnumMember(Value = "Drama/SectionScreen")] SECTION_SCREEN = 3,
    [EnumMember(Value = "Drama/DramaScreen")] DRAMA_SCREEN = 4,
    [EnumMember(Value = "Drama/SelectFriendAssistantScreen")] SELECT_Assistant_SCREEN = 5,
    [EnumMember(Value = "Drama/NightmareChapterScreen")] NIGHTMARE_CHAPTER_SCREEN = 6,
    /// <summary>
    /// Lies outside "Drama/": the path may name a template that other enumerations list too.
    /// </summary>
    [EnumMember(Value = "Monster/Team/NewSelectTeamScreen")] SELECT_Team_SCREEN = 7,
    [EnumMember(Value = "Drama/SubSectionScreen")] SUBSECTION_SCREEN = 8,
}
