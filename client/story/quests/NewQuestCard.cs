using Corvane.Story;

namespace Corvane.Gui.Story;

/// <summary>The card on which a <see cref="QuestPopupView"/> shows a new quest: who gives it, its title, its rewards and its first task.</summary>
sealed class NewQuestCard : UIComponent
{
    readonly QuestGiverView _giver = new(78);
    readonly Label _title = Lettering.Plain("", 36).LeftAligned(25, spacing: 1);
    readonly ItemStackList _rewards = new(() => new ItemStackView(50)) { container = new Row { Gap = 24, Align = new(0, .5f) } };
    readonly QuestPicture _picture = new() { Object = { Angles = new(0, 0, 6) } };

    public NewQuestCard(LString flagText, Action clicked)
    {
        const float textLeft = 128;
        With = [new ShapeImage { Shape = new BlockShape(Palette.Card, 28, 8) }, new Button { Clicked = clicked }, Motion];
        Children =
        [
            _giver.On(Anchor.Left, 26, 2),
            _title.Sized(424, 56).In(Anchor.TopLeft, new(textLeft, 20, 0, 0)),
            _rewards.container.Sized(360, 50).In(Anchor.BottomLeft, new(textLeft - 2, 0, 0, 26)),
            _picture.Sized(148, 148).In(Anchor.Right, new(0, 0, 16, 8)),
            CreateFlag(flagText)
        ];
    }

    /// <summary>The animation with which the card appears and disappears. <see cref="QuestPopupView"/> starts it, and advances it in each frame.</summary>
    public NoteMotion Motion { get; } = new();

    public void Fill(ClientQuestBehaviour quest)
    {
        _giver.Show(QuestGiverView.GetGiver(quest.data));
        _title.Localized(quest.data.caption);
        _rewards.SetData(quest.data.GetAllAwards(quest.progress).WithoutUselessExperience());
        _picture.Show(quest.data, quest.progress);
    }

    static Panel CreateFlag(LString text) => new()
    {
        With = [new ShapeImage { Shape = new BlockShape(Tone.Berry, 16, 5) }, new Row { Padding = new(20, 6, 20, 10), FitsWidth = true, FitsHeight = true }],
        Rect = { Anchor = Anchor.TopLeft with { Pivot = new(0, .5f) }, Position = new(122, 6) },
        Object = { Angles = new(0, 0, 3) },
        Children = [Lettering.Outlined("", 28, Tone.Berry.Ink).Localized(text)]
    };
}
