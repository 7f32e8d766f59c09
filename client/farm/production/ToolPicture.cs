namespace Corvane.Gui.Farm;

/// <summary>The picture of the tool that the player is using. It follows the pointer.</summary>
public sealed class ToolPicture : UIComponent
{
    readonly Image _dragIcon = new() { KeepsAspect = true, TakesPointers = false };

    /// <summary>The animations that change the size and the angle of the picture. They may have ended.</summary>
    Tween? _scaling, _swing;

    public ToolPicture()
    {
        With = [new Canvas { SortingOrder = CanvasOrder.InHand }];
        Children = [_dragIcon.In(Anchor.Fill)];
        Rect.Size = new(130);
        Object.Active = false;
    }

    public void Show(IProductionTool tool)
    {
        _dragIcon.Sprite = App.Assets.Get<Sprite>(tool.Icon);
        Object.Active = true;
        _scaling?.Kill();
        _scaling = this.Pop();
    }

    /// <summary>Moves the picture to a point of the screen, in pixels.</summary>
    public void MoveTo(Vector2 point)
    {
        if (Object.Parent!.Rect.FromScreen(point, out var position))
            Rect.Position = position;
    }

    /// <summary>Turns the picture by 40 degrees and back, as a sign that the tool has been used.</summary>
    public void Swing()
    {
        _swing?.Kill();
        _swing = _dragIcon.Animate(0, MathF.PI, .22f, phase => _dragIcon.Object.Angles = new(0, 0, 40 * MathF.Sin(phase)), Ease.OutQuad).InRealTime();
    }

    public void Hide()
    {
        if (!Object.Active)
            return;
        _scaling?.Kill();
        _scaling = Object.ScaleTo(.1f, .1f).InRealTime().OnEnd(_ => Object.Active = false);
    }
}
