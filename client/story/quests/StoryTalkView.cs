using Corvane.Story;

namespace Corvane.Gui.Story;

/// <summary>Shown in the journal for a quest that hasn't started, in place of its name and progress: says who wants to talk to the player.</summary>
public sealed class StoryTalkView : UIComponent
{
    static readonly Lkey<LString> Desc = "[0] would like to talk to you";

    readonly Label _desc = Lettering.Plain("", 34).LeftAligned(25, spacing: 1).Sized(height: 56).In(Anchor.FillTop);

    public StoryTalkView() => Children = [_desc];

    public void Show(ClientQuestBehaviour quest)
    {
        Object.Active = true;
        _desc.Localized(quest.data is ScenarioQuestData { characters: [var person, ..] } ? Desc[person.caption] : quest.data.caption);
    }

    public void Hide() => Object.Active = false;
}
