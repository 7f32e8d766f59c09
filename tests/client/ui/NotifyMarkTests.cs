/*
 * Adds four marks to the main screen and checks in each of 300 frames that fewer than two are
 * displaced, and at the end that all four had a turn.
 */
namespace Corvane.Client.Tests;

public sealed class NotifyMarkTests
{
    [Fact]
    public void OnlyOneMarkOnTheMainScreenMovesAtATime()
    {
        using var game = new StartedGame();
        var marks = Enumerable.Range(0, 4).Select(_ => MainScreen.Instance!.Object.AddChild(new NotifyMark())).ToArray();
        foreach (var mark in marks)
        {
            mark.SetActive(NotifyMark.Type.Exclamation, true);
            game.App.Advance(.2f);
        }
        var moved = new HashSet<NotifyMark>();
        for (int frame = 0; frame < 5 * 60; frame++)
        {
            game.App.Frames();
            // A mark counts as moving while any component below it is shifted from its place.
            NotifyMark[] moving = [.. marks.Where(mark => mark.Object.AllBelow<UIComponent>().ToArray().Any(part => part.Rect.Shift != default))];
            Assert.True(moving.Length < 2);
            moved.UnionWith(moving);
        }
        Assert.Equal(marks.Length, moved.Count);
    }
}
