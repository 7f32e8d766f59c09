using Corvane.Gui.Games;
using Corvane.Kit;
using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>Tests how the tiles of the sorting yard's puzzle fall and are shuffled. Each test begins with a board that it draws with letters.</summary>
public sealed class BlastTileTests : BlastBoardTests
{
    // The ids of tiles and effects in content/blast.json. A soap bubble covers a tile, and a doubler makes its whole block count twice.
    const FileId Tin = (FileId)1, News = (FileId)2, Peel = (FileId)3, Tea = (FileId)6, Soap = (FileId)1, Doubler = (FileId)2;

    /// <summary>Returns the tile for a letter in a drawn board. Capital letters stand for tiles in soap bubbles.</summary>
    static BlastTile ReadTile(char letter) => letter switch
    {
        't' => new(Tin, FileId.None, 0),
        'n' => new(News, FileId.None, 0),
        'p' => new(Peel, FileId.None, 0),
        'c' => new(Tea, FileId.None, 0),
        'T' => new(Tin, Soap, 0),
        'P' => new(Peel, Soap, 0),
        '2' => new(Tin, Doubler, 0),
        _ => throw new ArgumentOutOfRangeException(nameof(letter), letter, "Not a tile"),
    };

    [Fact]
    public void BoardWithoutRemovableTilesIsShuffled()
    {
        BeginRound("firstCart");
        SetBoard(
            "tnptn",
            "nptnp",
            "ptnpt",
            "tnptn",
            "nptnp");
        App.Until(() => Board.Level!.CanRemoveAny && Board.State == BlastScreen.StateType.Idle);
        App.TapLargest(Board);
        Assert.Equal(1, Board.Session.madeMoves);
    }

    /// <summary>Tea and doublers show a number. When tea falls, its number must fall, too. Doublers stay in their cells. Other tiles must have none.</summary>
    [Fact]
    public void NumbersStayWithTheirTilesWhenTheyFall()
    {
        BeginRound("teaBreak");
        SetBoard(
            "ctttttt",
            "ttttttt",
            "tt2tttt",
            "ttttttt",
            "ttttttt",
            "ttttttt");
        ClickTile(x: 4, y: 4);
        App.Until(() => Board.Board.IsLocked);
        App.Until(() => !Board.Board.IsLocked);
        // The player can make the next move while tiles are still falling. The numbers must already be right then.
        Assert.Equal(BlastScreen.StateType.Removing, Board.State);
        var cells = Board.Level!.field!.TilesAndPositions;
        var needNumbers = cells.Where(cell => cell.tile.HasEffect || cell.tile.Id == Tea);
        var haveNumbers = cells.Where(cell => Board.Board.GetView(cell.position)!.Object.GetBelow<Label>() != null);
        Assert.Equal(needNumbers, haveNumbers);
    }

    /// <summary>A soap bubble doesn't fall with its tile. If a tea tile falls into the bubble, its number must be in front of the bubble.</summary>
    [Fact]
    public void SoapBubbleStaysInItsCell()
    {
        BeginRound("soapSuds");
        SetBoard(
            "tptptpt",
            "ptptptp",
            "ccccccc",
            "TPTPTPT",
            "tptptpt",
            "ptptptp",
            "nnnnnnn");
        BlastTileView[] soaped = [.. Enumerable.Range(0, 7).Select(x => Board.Board.GetView(new Vector2Int(x, 3))!)];
        // Removes the bottom row. In the first column, nothing falls, because a row of seven equal tiles leaves a doubler in the clicked cell.
        ClickTile(x: 0, y: 6);
        App.Until(() => Board.Board.IsLocked);
        App.Until(() =>
        {
            foreach (var view in soaped)
                Assert.InRange(Vector2.Distance(GetBubble(view).Rect.In(view.Rect).Center, view.Rect.Local.Center), 0, 5);
            return !Board.Board.IsLocked;
        });
        Assert.All(soaped[1..], view =>
        {
            SceneObject number = view.Object.GetBelow<Label>()!.Object, bubble = GetBubble(view).Object;
            Assert.Same(bubble.Parent, number.Parent);
            Assert.True(bubble.SiblingIndex < number.SiblingIndex);
        });

        static ShapeImage GetBubble(BlastTileView view) => view.Object.AllBelow<ShapeImage>().ToArray().Single(part => part.Shape is SoapShape);
    }

    /// <summary>Replaces all tiles. See <see cref="ReadTile"/> for the letters.</summary>
    void SetBoard(params string[] rows) => App.Await(new ChangeBoard { rows = rows }.WaitForServerApprove());

    /// <summary>Clicks a tile. Columns count from the left, rows from the top.</summary>
    void ClickTile(int x, int y) => App.Click(App.Center(Board.Board.GetView(new Vector2Int(x, y))!.Rect));

    sealed class ChangeBoard : Module<Blast>.Request
    {
        public string[] rows = [];

        protected override void Process(Blast blast)
        {
            for (int y = 0; y < rows.Length; y++)
                for (int x = 0; x < rows[y].Length; x++)
                    blast.level!.field![x, y] = ReadTile(rows[y][x]);
        }
    }
}
