namespace Corvane.Gui.Games;

/// <summary>Moves copies of shared parts, such as the truck, from one screen to the next. The rest of the first screen fades out.</summary>
sealed class YardTransition : UIComponent
{
    /// <summary>How long the shared parts take to move from the first screen to the second, in seconds.</summary>
    const float Duration = .3f;

    /// <summary>The shared parts of the first screen, each with the copy that moves.</summary>
    readonly List<(UIComponent Original, UIComponent Copy)> _parts = [];

    public YardTransition() => With = [KitCanvas.Create(CanvasOrder.OverLastView), new CanvasGroup { TakesPointers = false }];

    /// <summary>What the fading picture of the first screen must not show: the shared parts, and this object, which contains their copies.</summary>
    public UIComponent[] Parts => [this, .. _parts.Select(part => part.Original)];

    /// <summary>Adds a part that both screens share.</summary>
    public void Add(UIComponent original, UIComponent copy)
    {
        copy.Rect.Anchor = Anchor.Center;
        Object.AddChild(copy);
        Put(copy, original.Rect.In(Rect));
        _parts.Add((original, copy));
    }

    /// <summary>Moves the copies of all shared parts to their positions in the second screen, then destroys this object.</summary>
    /// <param name="targets">The shared parts in the second screen, in the order of the <see cref="Add"/> calls. Each is hidden until its copy arrives.</param>
    public void GoTo(params ReadOnlySpan<UIComponent> targets)
    {
        var moves = _parts.Zip(targets.ToArray(), (part, target) =>
            (part.Copy, Target: target, From: part.Copy.Rect.In(Rect), To: target.Rect.In(Rect))).ToArray();
        foreach (var move in moves)
            move.Target.Object.Active = false;
        this.Animate(0, 1, Duration, progress =>
        {
            foreach (var (copy, _, from, to) in moves)
                Put(copy, RectF.FromCorners(Vector2.Lerp(from.Min, to.Min, progress), Vector2.Lerp(from.Max, to.Max, progress)));
        }, Ease.InOutQuad).InRealTime().OnEnd(_ =>
        {
            foreach (var move in moves)
                move.Target.Alive()?.Object.Active = true;
            this.DestroyObject();
        });
    }

    /// <summary>Moves and scales a copy so that it covers an area. Only the height sets its scale, because the area has its proportions.</summary>
    void Put(UIComponent copy, RectF area)
    {
        copy.Rect.Position = area.Center - Rect.Local.Center;
        copy.Object.Scale = new(area.Height / copy.Rect.Size.Y);
    }
}
