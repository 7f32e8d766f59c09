namespace Corvane.Gui.Games;

/// <summary>Moves copies of shared parts, such as the truck, from one screen to the next. The rest of the first screen fades out.</summary>
sealed class YardTransition : UIComponent
{
    /// <summary>How long the shared parts take to move from the first screen to the second, in seconds.</summary>
    const float Duration = .3f;

    readonly List<(UIComponent Here, UIComponent Twin)> _parts = [];

    public YardTransition()
    {
        With = [KitCanvas.Create(CanvasOrder.OverLastView), new CanvasGroup { TakesPointers = false }];
    }

    /// <summary>The shared parts of the first screen and their moving copies. They are left out of the picture with which the first screen fades out.</summary>
    public UIComponent[] Parts => [this, .. _parts.Select(part => part.Here)];

    /// <summary>Adds a part that both screens share.</summary>
    /// <param name="here">The part in the first screen.</param>
    /// <param name="twin">A copy of the part. <see cref="GoTo"/> moves this copy to the part's position in the second screen.</param>
    public void Add(UIComponent here, UIComponent twin)
    {
        twin.Rect.Anchor = Anchor.Center;
        Object.AddChild(twin);
        Put(twin, here.Rect.In(Rect));
        _parts.Add((here, twin));
    }

    /// <summary>Moves the copies of all shared parts to their positions in the second screen, then destroys this object.</summary>
    /// <param name="targets">The shared parts in the second screen, in the order of the <see cref="Add"/> calls. Each is hidden until its copy arrives.</param>
    public void GoTo(params ReadOnlySpan<UIComponent> targets)
    {
        var moves = _parts.Zip(targets.ToArray(), (part, to) => (part.Twin, Target: to, From: part.Twin.Rect.In(Rect), To: to.Rect.In(Rect))).ToArray();
        foreach (var move in moves)
            move.Target.Object.Active = false;
        this.Animate(0, 1, Duration, time =>
        {
            foreach (var (twin, _, from, to) in moves)
                Put(twin, RectF.FromCorners(Vector2.Lerp(from.Min, to.Min, time), Vector2.Lerp(from.Max, to.Max, time)));
        }, Ease.InOutQuad).InRealTime().OnEnd(_ =>
        {
            foreach (var (_, target, _, _) in moves)
                if (!target.IsDestroyed)
                    target.Object.Active = true;
            this.DestroyObject();
        });
    }

    void Put(UIComponent twin, RectF area)
    {
        twin.Rect.Position = area.Center - Rect.Local.Center;
        twin.Object.Scale = new(area.Height / twin.Rect.Size.Y);
    }
}
