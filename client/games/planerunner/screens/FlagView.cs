using Corvane.Games;

namespace Corvane.Gui.Games;

/// <summary>A sign on the river bank of a race. It shows a number, or marks the start or the finish.</summary>
public sealed class FlagView : UIComponent, IPoolableView
{
    readonly Label _flagIndexTextArea = Lettering.Outlined("", 34, Palette.Sign.Ink, Color.Hex(0xFFF3D6));
    readonly Panel _board;
    readonly Image _finish = Icons.Image("finishFlag", 190);

    public FlagView()
    {
        _board = new()
        {
            With = [new BlockShape(Palette.Sign, 16, 7).Drawn(), new Row { Align = new(.5f), Padding = new(0, 0, 0, 6) }],
            Rect = { Size = new(92, 62), Position = new(0, 44) },
            Children = [_flagIndexTextArea]
        };
        _finish.Rect.Position = new(0, 60);
        Rect.Size = default;
        Children = [new ShapeImage { Shape = new BlockShape(Palette.Wood, 6, 6), TakesPointers = false, Rect = { Size = new(16, 74) } }, _board, _finish];
    }

    public float X { get; private set; }

    /// <summary>Shows the sign. <see cref="RaceFlags.Move"/> then sets its position on the screen.</summary>
    /// <param name="x">The position along the course.</param>
    /// <param name="index">The number on the sign, or 0 for a chequered flag.</param>
    public void Spawn(float x, int index)
    {
        X = x;
        _board.Object.Active = index > 0;
        _finish.Object.Active = index == 0;
        if (index > 0)
            _flagIndexTextArea.Text = RaceNumbers.GetText(index);
        Object.Active = true;
    }

    public void Hide() => Object.Active = false;
}
