using Corvane.Story;

namespace Corvane.Gui.Story;

/// <summary>Shows in the journal that a character wants to talk to the player, in place of the progress of a quest that hasn't started.</summary>
public sealed class StoryTalkView : UIComponent
{
    static readonly Lkey<LString> Desc = "[0] would like a word with you";

    readonly Label _desc = StoryItemView.NewTitle(56);

    public StoryTalkView() => Children = [_desc];

    public void Show(ClientQuestBehaviour quest)
    {
        Object.Active = true;
        _desc.Localized(quest.data is ScenarioQuestData { characters: [var person, ..] } ? Desc[person.caption] : quest.data.caption);
    }

    public void Hide() => Object.Active = false;
}
