/*
 * Shows one quest task as a row of fixed size that is either open or done. The constructor builds
 * the parts once, and SetData then fills them and switches their visibility, so the same row can
 * take another task later. SetData also stores the node in NodeWithHint, which ShowPath reads only
 * on a click, so the button follows the latest data.
 */
using Corvane.Games;

namespace Corvane.Gui.Games;

/// <summary>A task of a quest in the logbook, with its progress and a button that shows the path to it on the map.</summary>
public sealed class SubtaskNodeProgressView : UIComponent, IDataView<(ExpeditionNode node, NodeBehaviour? behaviour)>
{
    const float Width = 674, Height = 84;

    readonly ShapeImage _back = new();
    readonly Image _icon = new() { KeepsAspect = true, TakesPointers = false };
    readonly Label _caption = Lettering.Plain("", 31).LeftAligned(22, spacing: 1.05f);
    readonly Label _progress = Lettering.Plain("", 31).Aligned(.5f).Shrinking(20);
    readonly UIComponent _completeState = Badge.Check(24);

    public SubtaskNodeProgressView()
    {
        Rect.Size = new(Width, Height);
        ShowButton.Localized(GlobalKeys.Show);
        ShowButton.Clicked = () => ShowPath().Forget();
        With = [_back];
        Children =
        [
            _icon.Sized(82, 82).On(Anchor.Left, 52),
            _caption.Sized(278, 70).In(Anchor.Left, new(106, 0, 0, 0)),
            _progress.Sized(92, 44).On(Anchor.Right, 228),
            _completeState.On(Anchor.Right, 62),
            ShowButton.Sized(168, 68).In(Anchor.Right, new(0, 0, 10, 0))
        ];
    }

    /// <summary>The task, or null if its class doesn't support hints.</summary>
    public IENodeWithHint? NodeWithHint { get; private set; }

    public BlockButton ShowButton { get; } = new(Tone.Sky, "", 20) { FontSize = 30 };

    public void SetData((ExpeditionNode node, NodeBehaviour? behaviour) data)
    {
        var (node, behaviour) = data;
        // Completed subtasks have no behaviour.
        int total = node.Total, value = behaviour?.ProgressValue ?? total;
        // Progress 3 of 5 leaves the task open, while a null behaviour gives 5 of 5, which is
        // done. Progress above the total also counts as done.
        bool isDone = value >= total;
        _back.Shape = new WellShape(isDone ? Color.Hex(0xEAF3CF) : Palette.Butter, Palette.Biscuit, 24);
        _icon.Sprite = node.icon.GetSprite();
        _caption.Localized(node.caption);
        _caption.Color = isDone ? Tone.Leaf.Ink : Palette.Cocoa;
        _progress.Text = $"{value}/{total}";
        _progress.Object.Active = !isDone && node.ShowProgress;
        _completeState.Object.Active = isDone;
        NodeWithHint = node as IENodeWithHint;
        // For a node without hint support the comparison is null == true, which is false, so the
        // button is hidden as it is for an empty list of targets.
        ShowButton.Object.Active = !isDone && NodeWithHint?.GetHintTargets().Any() == true;
    }

    async Task ShowPath()
    {
        // The hint is looked up at the time of the click, and without one the click does nothing.
        if (NodeWithHint is { } node && ExpeditionSceneGoalHint.Get() is { } hint)
            await hint.ShowNode(node);
    }
}
