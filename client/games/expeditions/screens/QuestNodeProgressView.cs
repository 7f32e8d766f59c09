using Corvane.Games;
using Corvane.Kit;

namespace Corvane.Gui.Games;

/// <summary>A page of the logbook with one quest: the character who gives it, its tasks and its rewards.</summary>
public sealed class QuestNodeProgressView : UIComponent, IDataView<ENodeQuestBehaviour>, ISwipeView
{
    public const float Width = 1090, Height = 480;

    /// <summary>The scale of the previous and the next page, which are visible beside the open one.</summary>
    const float ScaleFactor = .8f;

    /// <summary>The arguments <c>bounce</c> and <c>edge</c> of <see cref="SwipeList.BouncyPosition"/>, which positions the pages beside the open one.</summary>
    const float Neighbours = .16f, Edge = .06f;

    readonly NewestLoad _figures = new();
    readonly Label _header = Lettering.Plain("", 42);
    readonly Panel _character = new();
    readonly CanvasGroup _content = new();
    readonly Image _neighbourIcon = new() { KeepsAspect = true, TakesPointers = false };
    readonly ItemStackList _rewardsList = new(() => new ItemStackView(56) { defaultMode = ItemStackView.ViewMode.ProfitAmount })
    {
        container = new Panel { With = [new Row { Gap = 30, Align = new(.5f) }] }
    };

    public QuestNodeProgressView()
    {
        Rect.Size = new(Width, Height);
        (_header.MinFontSize, _header.Align, SubTasksList) =
            (28, new(0, .5f), new() { prefab = () => new SubtaskNodeProgressView(), With = [new Column { Gap = 12 }] });
        var content = new Panel { With = [_content], Rect = { Anchor = Anchor.Fill, Margins = 0 } };
        content.Add(_character.At(0, 0), _header.At(384, 24, 674, 52), SubTasksList.At(384, 92, 674, 288), _rewardsList.container.At(384, 392, 674, 66));
        With = [new ShapeImage { Shape = new BlockShape(Palette.Card, 34, 9) }];
        Children = [content, _neighbourIcon];
    }

    public SimpleList SubTasksList { get; }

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
            _figures.Show(this, App.Assets.LoadAsync<Sprite>(person.full.guid), picture =>
            {
                _character.Object.DestroyChildren();
                _character.Add(new Figure(picture, 404).OnFoot(176, Height - 26));
            }).Forget();
    }

    public float UpdateSwipeProperties(float progress, int index, int count)
    {
        float away = MathF.Min(1, MathF.Abs(progress) / 2);
        Object.Scale = new(float.Lerp(1, ScaleFactor, away));
        (_content.Alpha, _content.TakesPointers) = (1 - away, away < .5f);
        // Neighbouring pages show only their icon, at the edge that is visible beside the open page.
        _neighbourIcon.Color = Color.White.Fade(.5f * away);
        _neighbourIcon.Around(progress < 0 ? 170 : Width - 170, 180, 230, 230);
        Object.Active = index >= 0 && index < count;
        return SwipeList.BouncyPosition(progress, Neighbours, Edge);
    }

    protected override void OnDestroy() => _figures.Cancel();
}
