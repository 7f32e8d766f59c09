using Corvane.Games;

namespace Corvane.Gui.Games;

/// <summary>A page of the logbook with one quest: the character who gives it, its tasks and its rewards.</summary>
public sealed class QuestNodeProgressView : UIComponent, IDataView<ENodeQuestBehaviour>, ISwipeView
{
    public const float Width = 1090, Height = 480;

    /// <summary>The scale of the previous and the next page, which are visible beside the open one.</summary>
    const float ScaleFactor = .8f;

    /// <summary>The arguments <c>bounce</c> and <c>edge</c> of <see cref="SwipeList.BouncyPosition"/>, which positions the pages beside the open one.</summary>
    const float Neighbours = .16f, Edge = .06f;

    readonly NewestLoad _characterLoad = new();
    readonly Label _header = Lettering.Plain("", 42);
    readonly Panel _character = new();

    /// <summary>Fades out everything except the icon while the page is beside the open one.</summary>
    readonly CanvasGroup _content = new();

    /// <summary>The icon of the quest, which is visible while the page is beside the open one.</summary>
    readonly Image _neighbourIcon = new() { KeepsAspect = true, TakesPointers = false };
    readonly ItemStackList _rewardsList = new(() => new ItemStackView(56) { defaultMode = ItemStackView.ViewMode.ProfitAmount })
    {
        container = new Row { Gap = 30, Align = new(.5f) }
    };

    public QuestNodeProgressView()
    {
        Rect.Size = new(Width, Height);
        _header.MinFontSize = 28;
        _header.Align = new(0, .5f);
        var text = new Column
        {
            Gap = 14,
            Stretches = true,
            Children = [_header.Sized(height: 52), SubTasksList.Sized(height: 288), _rewardsList.container.Sized(height: 66)]
        };
        With = [new ShapeImage { Shape = new BlockShape(Palette.Card, 34, 9) }];
        Children =
        [
            new Panel { With = [_content], Children = [_character.In(Anchor.Fill), text.In(Anchor.Fill, new(384, 24, 32, 22))] }.In(Anchor.Fill),
            _neighbourIcon.Sized(230, 230)
        ];
    }

    public SimpleList SubTasksList { get; } = new() { prefab = () => new SubtaskNodeProgressView(), With = [new Column { Gap = 12 }] };

    public void SetData(ENodeQuestBehaviour quest)
    {
        var node = quest.Node;
        _header.Localized(node.caption);
        _neighbourIcon.Sprite = node.icon.GetSprite();
        SubTasksList.SetData(
            node.GetSubtasks().Where(task => task is not IENodeHidden { HideIfSubtask: true }).Select(task => (task, ExpeditionSystem.GetNodeBehaviour(task))));
        ItemStack[] score = quest.Expedition.Event is { } promo ? [ItemStack.EventScore(promo.Data, promo.Data.defaultQuestScore)] : [];
        _rewardsList.SetData([.. score, .. node.rewards.WithoutUselessExperience()]);
        _character.Object.DestroyChildren();
        if (node.character is { } person)
            _characterLoad.Show(this, App.Assets.LoadAsync<Sprite>(person.full.guid), picture =>
                _character.Refill(new Figure(picture, 404).OnFoot(176, Height - 26))).Forget();
    }

    public float UpdateSwipeProperties(float progress, int index, int count)
    {
        float away = MathF.Min(1, MathF.Abs(progress) / 2);
        Object.Scale = new(float.Lerp(1, ScaleFactor, away));
        _content.Alpha = 1 - away;
        _content.TakesPointers = away < .5f;
        // Neighbouring pages show only their icon, at the edge that is visible beside the open page.
        _neighbourIcon.Color = Color.White.Fade(.5f * away);
        _neighbourIcon.On(progress < 0 ? Anchor.TopLeft : Anchor.TopRight, 170, 180);
        Object.Active = index >= 0 && index < count;
        return SwipeList.BouncyPosition(progress, Neighbours, Edge);
    }
}
