namespace Corvane.Gui;

/// <summary>Ignores clicks for a moment where a button has just disappeared, because the player may still mean the button, not the object behind it.</summary>
static class LateClicks
{
    /// <summary>How far the pointer can move and still count as resting, in pixels. Clicks of a resting pointer are ignored for longer.</summary>
    const float Reach = 8;

    public static void Catch(UIComponent button)
    {
        // During a restart, everything behind the button disappears as well, so there is nothing to protect.
        if (button.Object.Scene is { IsLoaded: true })
            CatchAsync(button).Forget();
    }

    static async Task CatchAsync(UIComponent button)
    {
        var (last, rest) = (App.Clock.Now, App.Input.Mouse);
        Vector2 min = button.Rect.ScreenAt(0, 0), max = button.Rect.ScreenAt(1, 1);
        var canvas = KitCanvas.Create();
        canvas.SortingOrder = CanvasOrder.Shield;
        canvas.Object.Name = nameof(LateClicks);
        button.Object.Scene!.Add(canvas);
        canvas.Rect.LayoutNow();
        if (canvas.Rect.FromScreen(min, out var low) && canvas.Rect.FromScreen(max, out var high))
            canvas.Object.AddChild(new Panel
            {
                With = [new TouchArea(), new Button { Clicked = OnClicked }],
                Rect = { Position = (low + high) / 2, Size = high - low }
            });
        bool isAtRest = true;
        while (App.Clock.Now < last + (isAtRest ? ClickTimes.AfterButtonDisappears : ClickTimes.Second))
        {
            await 0f;
            isAtRest &= Vector2.Distance(App.Input.Mouse, rest) < Reach;
        }
        canvas.DestroyObject();

        void OnClicked()
        {
            last = App.Clock.Now;
            App.Pointers.Ignore(canvas.Object, "a button was there until a moment ago");
        }
    }
}
