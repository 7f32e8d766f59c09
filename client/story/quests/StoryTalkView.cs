using Corvane.Story;

namespace Corvane.Gui.Story;

/// <summary>Somebody has something to ask, but hasn't been heard yet.</summary>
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
