using Corvane.Kit;

namespace Corvane.Gui.Games;

/// <summary>Something that helps on a board, as it is used on a cell.</summary>
sealed class ExpendableStroke : UIComponent
{
    const string Apply = "Apply";

    /// <summary>Of the model, over a cell of that size.</summary>
    const float Height = 150, Cell = 100;

    readonly ClipPlayer _player;
    readonly Clip _clip;

    public ExpendableStroke(Model model)
    {
        var thing = model.Build();
        _player = thing.Add(new ClipPlayer());
        _clip = model.Clip(Apply)!;
        Rect.Size = new(10);
        Children = [new FrontView(thing, Height)];
    }

    /// <param name="cell">The size of the cell.</param>
    public async Task Play(float cell)
    {
        Object.Scale = new(cell / Cell);
        Object.Active = true;
        _player.Clear();
        _player.Add(_clip, loops: false);
        await Wait.RealSeconds(_clip.Seconds);
        if (!IsDestroyed)
            Object.Active = false;
    }
}
