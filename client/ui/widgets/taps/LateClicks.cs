using Corvane.Kit;

namespace Corvane.Gui;

/// <summary>Takes what is pressed where a button was until a moment ago. Whoever clicks it again and again doesn't mean what lies under it.</summary>
static class LateClicks
{
    const float Seconds = .5f;

    public static void Catch(UIComponent button)
    {
        // When the game begins anew, what lies under it goes, too.
        if (button.Object.Scene is { IsLoaded: true })
            CatchAsync(button).Forget();
    }

    static async Task CatchAsync(UIComponent button)
    {
        int clicks = 0;
        Vector2 min = button.Rect.ScreenAt(0, 0), max = button.Rect.ScreenAt(1, 1);
        var canvas = KitCanvas.Create();
        (canvas.SortingOrder, canvas.Object.Name) = (CanvasOrder.Shield, nameof(LateClicks));
        button.Object.Scene!.Add(canvas);
        canvas.Rect.LayoutNow();
        if (canvas.Rect.FromScreen(min, out var low) && canvas.Rect.FromScreen(max, out var high))
            canvas.Object.AddChild(new Panel { With = [new TouchArea(), new Button { Clicked = () => clicks++ }], Rect = { Position = (low + high) / 2, Size = high - low } });
        for (int before = -1; before < clicks;)
        {
            before = clicks;
            await Wait.RealSeconds(Seconds);
        }
        canvas.DestroyObject();
    }
}
