/*
 * Builds a dimmed full-screen layer with a centred panel that holds a title, a message and a row
 * of buttons. The caller awaits Answer, which gets the index of the clicked button in the list
 * passed to the constructor. A click is the only thing that completes it, so with an empty list it
 * stays pending.
 */
namespace Engine;

/// <summary>A message box with buttons, on top of everything else. It consists of plain rectangles and text, so it needs none of the game's pictures.</summary>
sealed class MessageBox : UIComponent
{
    static readonly Color Paper = Color.Hex(0xFFFDF7), Ink = Color.Hex(0x4A3B2A), Main = Color.Hex(0x69B23E), Other = Color.Hex(0xB8A78E);

    readonly TaskCompletionSource<int> _answer = new();

    public MessageBox(string title, string message, IReadOnlyList<string> buttons)
    {
        Rect.Anchor = Anchor.Fill;
        // Two sorting orders remain free above the box.
        With =
        [
            new Canvas { ReferenceSize = new(1280, 720), HeightWeight = .5f, SortingOrder = int.MaxValue - 2 },
            new Image { Color = Color.Black.Fade(.5f) },
        ];
        Children =
        [
            new Column
            {
                Gap = 24,
                Padding = 36,
                Align = new(.5f),
                FitsWidth = true,
                FitsHeight = true,
                With = [new Image { Color = Paper }],
                Rect = { Anchor = Anchor.Center },
                Children =
                [
                    new Label { Text = title, HasTags = false, FontSize = 34, Color = Ink },
                    new Label { Text = message, HasTags = false, FontSize = 24, Color = Ink, Wraps = true, Rect = { PreferredWidth = 560 } },
                    new Row { Gap = 16, FitsWidth = true, FitsHeight = true, Children = [.. buttons.Select((text, index) => ButtonOf(text, index).Object)] },
                ],
            },
        ];
    }

    public Task<int> Answer => _answer.Task;

    /// <summary>
    /// The first button, index 0, stands out by its colour. With "Yes" and "No", a click on "No"
    /// answers 1.
    /// </summary>
    Button ButtonOf(string text, int index) => new()
    {
        Clicked = () =>
        {
            // Comes first because code that awaits the answer can run inside TrySetResult.
            Object.Destroy();
            // A second click changes nothing, whereas SetResult would throw.
            _answer.TrySetResult(index);
        },
        With = [new Image { Color = index == 0 ? Main : Other }, new Row { Padding = new(28, 14), FitsWidth = true, FitsHeight = true }],
        Children = [new Label { Text = text, HasTags = false, FontSize = 24, Color = Color.White }],
    };
}
