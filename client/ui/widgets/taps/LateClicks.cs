using Corvane.Kit;

namespace Corvane.Gui;

/// <summary>Takes what is pressed where a button was until a moment ago. Whoever clicks it again and again doesn't mean what lies under it, nor does a hand that still rests there.</summary>
static class LateClicks
{
    const float Seconds = .5f, SecondsAtRest = 3;

    /// <summary>Pixels that a resting hand may move the pointer.</summary>
    const float Reach = 8;

    public static void Catch(UIComponent button)
    {
        // When the game begins anew, what lies under it goes, too.
        if (button.Object.Scene is { IsLoaded: true })
            CatchAsync(button).Forget();
    }

    static async Task CatchAsync(UIComponent button)
    {
        var (last, rest) = (App.Clock.Now, App.Input.Mouse);
        Vector2 min = button.Rect.ScreenAt(0, 0), max = button.Rect.ScreenAt(1, 1);
        var canvas = KitCanvas.Create();
        (canvas.SortingOrder, canvas.Object.Name) = (CanvasOrder.Shield, nameof(LateClicks));
        button.Object.Scene!.Add(canvas);
        canvas.Rect.LayoutNow();
        if (canvas.Rect.FromScreen(min, out var low) && canvas.Rect.FromScreen(max, out var high))
            canvas.Object.AddChild(new Panel { With = [new TouchArea(), new Button { Clicked = () => last = App.Clock.Now }], Rect = { Position = (low + high) / 2, Size = high - low } });
        bool isAtRest = true;
        while (App.Clock.Now < last + (isAtRest ? SecondsAtRest : Seconds))
        {
            await 0f;
            isAtRest &= Vector2.Distance(App.Input.Mouse, rest) < Reach;
        }
        canvas.DestroyObject();
    }
}
