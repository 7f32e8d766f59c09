using Engine.Testing;

namespace Engine.Tests;

public sealed class DebugToolsTests : IDisposable
{
    readonly TestApp _app = TestApp.Start(new() { WindowSize = new(800, 600) });

    public void Dispose() => _app.Dispose();

    [Fact]
    public void PanelsTakeClicksAndTextBeforeTheGame()
    {
        int clicks = 0;
        string text = "";
        bool flag = false;
        int choice = 0;
        Vector2 button = default, field = default;
        using var panel = App.Debug.Add("Cheats", gui =>
        {
            button = Middle(() => clicks += gui.Button("Give coins") ? 1 : 0);
            using (gui.Group("Player"))
            {
                field = Middle(() => gui.Field("name", ref text));
                using (gui.Row())
                {
                    gui.Text("Level 12 <color=red><b>3 errors</b></color> 100%\nsecond line", Color.Hex(0xFFD24A));
                    gui.Toggle("rich", ref flag);
                    gui.Picture(new Sprite(Bitmap.White), new(16));
                }
                using (gui.Disabled())
                    gui.Button("Give coins");
            }
            gui.Choice("speed", ref choice, ["slow", "fast", "very fast"], columns: 3);
        });
        _app.Frames();
        Assert.Equal(default, button);

        App.Debug.IsOpen = true;
        _app.Frames(3);
        _app.Click(button);
        _app.Frames();
        Assert.Equal(1, clicks);
        Assert.False(App.Input.AnyPressed);

        _app.Click(field);
        _app.Frames();
        _app.Type("Ada");
        _app.Press(Key.A);
        _app.Frames(2);
        Assert.Equal("Ada", text);
        Assert.False(App.Input.Pressed(Key.A));
        _app.Save(_app.Screenshot(), "panels");

        _app.Press(new Vector2(790, 10));
        Assert.True(App.Input.Pressed(MouseButton.Left));
        _app.Release();
    }

    [Fact]
    public void APanelThatFailsIsClosedAndTheOthersGoOn()
    {
        int drawn = 0;
        App.Debug.IsOpen = true;
        App.Debug.Add("Bad", gui =>
        {
            gui.Group("left open");
            gui.Row();
            throw new InvalidDataException();
        });
        using var good = App.Debug.Add("Good", _ => drawn++);
        Assert.Throws<LoggedErrorException>(() => _app.Frames());
        _app.Frames(2);
        Assert.Equal(3, drawn);
    }

    /// <summary>Where the control is on the screen.</summary>
    static Vector2 Middle(Action draw)
    {
        draw();
        var middle = (ImGuiNET.ImGui.GetItemRectMin() + ImGuiNET.ImGui.GetItemRectMax()) / 2;
        return new(middle.X, App.Window.Size.Y - middle.Y);
    }
}
