using Corvane.Games;

namespace Corvane.Gui.Games;

/// <summary>A page of the logbook with one quest: the character who gives it, its tasks and its rewards.</summary>
public sealed class QuestNodeProgressView : UIComponent, IDataView<ENodeQuestBehaviour>, ISwipeView
{
    const float Width = 1090, Height = 480;

    /// <summary>The middle of the character, and the left edge of the text beside it, in UI units from the left edge of the page.</summary>
    const float CharacterMiddle = 176, TextLeft = 384;

    /// <summary>The scale of the previous and the next page, which are partly visible beside the open one.</summary>
    const float ScaleFactor = .8f;

    readonly Label _header = Lettering.Plain("", 42).Aligned(0).Shrinking(28);
    readonly CharacterFigure _character = new(404);

    /// <summary>Fades out the text and the character while the page is beside the open one.</summary>
    readonly CanvasGroup _content = new();

    /// <summary>The icon of the quest. It replaces the content while the page is beside the open one.</summary>
    readonly Image _neighbourIcon = new() { KeepsAspect = true, TakesPointers = false };
    readonly ItemStackList _rewardsList = new(() => new ItemStackView(56) { defaultMode = ItemStackView.ViewMode.ProfitAmount })
    {
        container = new Row { Gap = 30, Align = new(.5f) }
    };

    public QuestNodeProgressView()
    {
        Rect.Size = new(Width, Height);
        var text = new Column
        {
            Gap = 14,
            Stretches = true,
            Children = [_header.Sized(height: 52), SubTasksList.Sized(height: 288), _rewardsList.container.Sized(height: 66)]
        }.In(Anchor.Fill, new(TextLeft, 24, 32, 22));
        With = [new ShapeImage { Shape = new BlockShape(Palette.Card, 34, 9) }];
        Children =
        [
            new Panel { With = [_content], Children = [_character.OnFoot(CharacterMiddle, Height - 26), text] }.In(Anchor.Fill),
            _neighbourIcon.Sized(230, 230)
        ];
    }

    public SimpleList SubTasksList { get; } = new() { prefab = () => new SubtaskNodeProgressView(), With = [new Column { Gap = 12 }] };

    public void SetData(ENodeQuestBehaviour quest)
    {
        var node = quest.Node;
        _header.Localized(node.caption);
        _neighbourIcon.Sprite = node.icon.GetSprite();
        var visibleTasks = node.GetSubtasks().Where(task => task is not IENodeHidden { HideIfSubtask: true });
        SubTasksList.SetData(visibleTasks.Select(task => (task, ExpeditionSystem.GetNodeBehaviour(task))));
        _rewardsList.SetData([.. quest.EventScore, .. node.rewards.WithoutUselessExperience()]);
        _character.Show(node.character).Forget();
    }

    /// <summary>Fades and shrinks the page as it moves away from the centre. The open page has the progress 0, its neighbours have -2 and 2.</summary>
    public float UpdateSwipeProperties(float progress, int index, int count)
    {
        float away = MathF.Min(1, MathF.Abs(progress) / 2);
        Object.Scale = new(float.Lerp(1, ScaleFactor, away));
        _content.Alpha = 1 - away;
        _content.TakesPointers = away < .5f;
        _neighbourIcon.Color = Color.White.Fade(.5f * away);
        // The open page covers most of its neighbours, so the icon is at the outer edge.
        _neighbourIcon.On(progress < 0 ? Anchor.TopLeft : Anchor.TopRight, 170, 180);
        // The first and the last page have a neighbour without a quest.
        Object.Active = index >= 0 && index < count;
        return SwipeList.BouncyPosition(progress, bounce: .16f, edge: .06f);
    }
}
