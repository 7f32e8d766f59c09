namespace Corvane.Gui.Games;

/// <summary>The animated model of an item, such as a rake, that is used on a cell of the puzzle board.</summary>
sealed class ExpendableEffect : UIComponent
{
    const string Apply = "Apply";

    /// <summary>The height of the model, and the size of the cells for which it has this height, in UI units.</summary>
    const float Height = 150, Cell = 100;

    readonly ClipPlayer _player;
    readonly Clip _clip;

    public ExpendableEffect(Model model)
    {
        var thing = model.Build();
        _player = thing.Add(new ClipPlayer());
        _clip = model.Clip(Apply)!;
        Rect.Size = new(10);
        Children = [new FrontView(thing, Height)];
    }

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
