/*
 * Builds a group for each section of a chapter when the list asks for it. The episodes are picked
 * anew each time from what the player has seen, so a redraw follows the story's progress.
 */
namespace Pembra;

public class SectionGroupViewModel
{
    public MainSectionConfig Section = null!;
    public List<MainEpisodeConfig> Episodes = [];
}

/// <summary>A chapter's sections as groups that fold open to their episodes.</summary>
public class ChapterGroupView : GroupView
{
    List<MainSectionConfig> sections = [];

    public void SetSectionConfigs(List<MainSectionConfig> sections)
    {
        this.sections = sections;
        // Has to match the list, since SetItemData uses the index on it unchecked.
        count = sections.Count;
    }

    public override void SetItemData(GroupItemRender item, int index)
    {
        var section = sections[index];
        var episodes = SlidingScreen.Reached(GameConfig.GetEpisodeConfigsBySectionId(section.DescId),
            episode => Player.Instance.StoryData.IsEpisodeSeen(episode.DescId, hard: false));
        item.SetData(new SectionGroupViewModel { Section = section, Episodes = episodes }, index, episodes.Count);
    }
}
