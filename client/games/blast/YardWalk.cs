using Corvane.Kit;

namespace Corvane.Gui.Games;

/// <summary>What two screens of the yard share, such as the truck. It goes from its place in the first to that in the second, while all else of the first fades.</summary>
sealed class YardWalk : UIComponent
{
    /// <summary>Seconds.</summary>
    const float Duration = .3f;

    readonly List<(UIComponent Here, UIComponent Twin)> _walkers = [];

    public YardWalk()
    {
        var canvas = KitCanvas.Create();
        canvas.SortingOrder = CanvasOrder.OverLastView;
        With = [canvas, new CanvasGroup { TakesPointers = false }];
    }

    /// <summary>What a picture of the first screen must leave out.</summary>
    public UIComponent[] Parts => [this, .. _walkers.Select(walker => walker.Here)];

    /// <param name="here">Part of the first screen.</param>
    /// <param name="twin">Looks the same, and is what goes.</param>
    public void Add(UIComponent here, UIComponent twin)
    {
        twin.Rect.Anchor = Anchor.Center;
        Object.AddChild(twin);
        Put(twin, here.Rect.In(Rect));
        _walkers.Add((here, twin));
    }

    /// <summary>The second screen is there.</summary>
    /// <param name="places">The same parts of it, in the same order. They are seen when the others have arrived.</param>
    public void GoTo(params ReadOnlySpan<UIComponent> places)
    {
        var ways = new (UIComponent Twin, UIComponent Place, RectF From, RectF To)[_walkers.Count];
        for (int i = 0; i < ways.Length; i++)
        {
            var (twin, place) = (_walkers[i].Twin, places[i]);
            ways[i] = (twin, place, twin.Rect.In(Rect), place.Rect.In(Rect));
            place.Object.Active = false;
        }
        this.Animate(0, 1, Duration, time =>
        {
            foreach (var (twin, _, from, to) in ways)
                Put(twin, RectF.FromCorners(Vector2.Lerp(from.Min, to.Min, time), Vector2.Lerp(from.Max, to.Max, time)));
        }, Ease.InOutQuad).InRealTime().OnEnd(_ =>
        {
            foreach (var (_, place, _, _) in ways)
                if (!place.IsDestroyed)
                    place.Object.Active = true;
            this.DestroyObject();
        });
    }

    void Put(UIComponent twin, RectF area)
    {
        twin.Rect.Position = area.Center - Rect.Local.Center;
        twin.Object.Scale = new(area.Height / twin.Rect.Size.Y);
    }
}
