using Corvane.Games;

namespace Corvane.Gui.Games;

/// <summary>A sign on the river bank of a race: a board with a number, or a chequered flag at the start and at the finish.</summary>
public sealed class FlagView : UIComponent, IPoolableView
{
    readonly Label _flagIndexTextArea = Lettering.Outlined("", 34, Palette.Sign.Ink, Color.Hex(0xFFF3D6));
    readonly Panel _board;
    readonly Image _chequeredFlag = Icons.Image("finishFlag", 190);

    public FlagView()
    {
        var post = new BlockShape(Palette.Wood, 6, 6).Drawn();
        // The row centres the number on the face of the board, above its lip.
        var face = new Row { Align = new(.5f), Padding = new(0, 0, 0, 6) };
        _board = new() { With = [new BlockShape(Palette.Sign, 16, 7).Drawn(), face], Children = [_flagIndexTextArea] };
        Rect.Size = default;
        Children = [post.Sized(16, 74), _board.Sized(92, 62).On(Anchor.Center, y: 44), _chequeredFlag.On(Anchor.Center, y: 60)];
    }

    public float X { get; private set; }

    /// <summary>Shows the sign. <see cref="RaceFlags.Move"/> then sets its position on the screen.</summary>
    /// <param name="x">The position along the course.</param>
    /// <param name="index">The number on the board, or 0 for the chequered flag.</param>
    public void Spawn(float x, int index)
    {
        X = x;
        bool hasNumber = index > 0;
        _board.Object.Active = hasNumber;
        _chequeredFlag.Object.Active = !hasNumber;
        if (hasNumber)
            _flagIndexTextArea.Text = RaceNumbers.GetText(index);
        Object.Active = true;
    }

    public void Hide() => Object.Active = false;
}
