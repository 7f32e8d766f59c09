using Corvane.Games;
using Corvane.Kit;

namespace Corvane.Gui.Games;

/// <summary>A task of a quest in the logbook, with its progress and a button that shows the path to it on the map.</summary>
public sealed class SubtaskNodeProgressView : UIComponent, IDataView<(ExpeditionNode node, NodeBehaviour? behaviour)>
{
    const float Width = 674, Height = 84;

    readonly ShapeImage _back = new();
    readonly Image _icon = new() { KeepsAspect = true, TakesPointers = false };
    readonly Label _caption = Lettering.Plain("", 31), _progress = Lettering.Plain("", 31);
    readonly UIComponent _completeState = Badge.Check(24);

    public SubtaskNodeProgressView()
    {
        Rect.Size = new(Width, Height);
        (_caption.Align, _caption.Wraps, _caption.LineSpacing, _caption.MinFontSize) = (new(0, .5f), true, 1.05f, 22);
        (_progress.Align, _progress.MinFontSize) = (new(.5f), 20);
        ShowButton.Localized(GlobalKeys.Show);
        ShowButton.Clicked = () => ShowPath().Forget();
        With = [_back];
        this.Add(
            _icon.Around(52, 42, 82, 82),
            _caption.At(106, 6, 278, 70),
            _progress.Around(446, 43, 92, 44),
            _completeState.Around(612, 42),
            ShowButton.At(496, 8, 168, 68));
    }

    /// <summary>The task, if the map can show a path to it. Otherwise null.</summary>
    public IENodeWithHint? NodeWithHint { get; private set; }

    /// <summary>The button that shows the path to the task on the map.</summary>
    public BlockButton ShowButton { get; } = new(Tone.Sky, "", 20) { FontSize = 30 };

    public void SetData((ExpeditionNode node, NodeBehaviour? behaviour) data)
    {
        var (node, behaviour) = data;
        // Completed subtasks have no behaviour.
        int total = node.Total, value = behaviour?.ProgressValue ?? total;
        bool isDone = value >= total;
        _back.Shape = new WellShape(isDone ? Color.Hex(0xEAF3CF) : Palette.Butter, Palette.Biscuit, 24);
        _icon.Sprite = node.icon.GetSprite();
        _caption.Localized(node.caption);
        _caption.Color = isDone ? Tone.Leaf.Ink : Palette.Cocoa;
        _progress.Text = $"{value}/{total}";
        _progress.Object.Active = !isDone && node.ShowProgress;
        _completeState.Object.Active = isDone;
        NodeWithHint = node as IENodeWithHint;
        ShowButton.Object.Active = !isDone && NodeWithHint?.GetHintTargets().Any() == true;
    }

    async Task ShowPath()
    {
        if (NodeWithHint is { } node && ExpeditionSceneGoalHint.Get() is { } hint)
            await hint.ShowNode(node);
    }
}
