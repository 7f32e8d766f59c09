namespace Corvane.Gui.Farm;

/// <summary>The picture of the tool that the player is using. It follows the pointer.</summary>
public sealed class ToolPicture : UIComponent
{
    readonly Image _dragIcon = new() { KeepsAspect = true, TakesPointers = false };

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
        Object.KillTweens(); // Must come first, because the end of the tween in Hide deactivates the picture.
        Object.Active = true;
        this.Pop();
    }

    /// <summary>Moves the picture to a point of the screen, in pixels.</summary>
    public void MoveTo(Vector2 point)
    {
        if (Object.Parent!.Rect.FromScreen(point, out var position))
            Rect.Position = position;
    }

    /// <summary>Turns the picture a little and back, as a sign that the tool has been used.</summary>
    public void Swing()
    {
        const float maxAngle = 40, seconds = .22f;
        _dragIcon.Object.KillTweens();
        _dragIcon.Animate(0, MathF.PI, seconds, phase => _dragIcon.Object.Angles = new(0, 0, maxAngle * MathF.Sin(phase)), Ease.OutQuad).InRealTime();
    }

    public void Hide()
    {
        if (!Object.Active)
            return;
        Object.KillTweens();
        Object.ScaleTo(.1f, .1f).InRealTime().OnEnd(_ => Object.Active = false);
    }
}
