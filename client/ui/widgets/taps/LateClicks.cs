namespace Corvane.Gui;

/// <summary>Ignores clicks for a moment where a button has just disappeared, because the player may still mean the button, not the object behind it.</summary>
static class LateClicks
{
    /// <summary>How far the pointer can move and still count as resting, in pixels.</summary>
    const float Reach = 8;

    /// <summary>Ignores clicks at the position of a button. Call this just before the button disappears.</summary>
    public static void Catch(UIComponent button)
    {
        // During a restart, everything behind the button disappears as well, so there is nothing to protect.
        if (button.Object.Scene is { IsLoaded: true })
            CatchAsync(button).Forget();
    }

    static async Task CatchAsync(UIComponent button)
    {
        double lastClick = App.Clock.Now;
        var pressedAt = App.Input.Mouse;
        var shield = CreateShield(button, clicked: thing =>
        {
            lastClick = App.Clock.Now;
            App.Pointers.Ignore(thing, "a button was there until a moment ago");
        });
        // While the pointer rests, the player may not have noticed yet that the button is gone, so clicks are ignored for longer.
        bool isAtRest = true;
        while (App.Clock.Now < lastClick + (isAtRest ? ClickTimes.AfterButtonDisappears : ClickTimes.Second))
        {
            await 0f;
            isAtRest &= Vector2.Distance(App.Input.Mouse, pressedAt) < Reach;
        }
        shield.DestroyObject();
    }

    /// <summary>Covers a button with an invisible one, which belongs to the same scene and disappears with it.</summary>
    static Canvas CreateShield(UIComponent button, Action<SceneObject> clicked)
    {
        Vector2 min = button.Rect.ScreenAt(0, 0), max = button.Rect.ScreenAt(1, 1);
        var canvas = KitCanvas.Create(CanvasOrder.Shield);
        canvas.Object.Name = nameof(LateClicks);
        button.Object.Scene!.Add(canvas);
        canvas.Rect.LayoutNow();
        if (canvas.Rect.FromScreen(min, out var low) && canvas.Rect.FromScreen(max, out var high))
            canvas.Object.AddChild(new Panel
            {
                With = [new TouchArea(), new Button { Clicked = () => clicked(canvas.Object) }],
                Rect = { Position = (low + high) / 2, Size = high - low }
            });
        return canvas;
    }
}
