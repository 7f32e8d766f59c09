namespace Corvane.Gui.Games;

// What lies on the tile: the effect of the cell, which is a soap bubble or a multiplier, and the value of a bonus tile. A multiplier applies to a whole
// block: its own tile shows it on a badge, and the others show it as a pale number. A bonus tile shows its value instead of that number.
public sealed partial class BlastTileView
{
    readonly TileBubble _bubble;

    /// <summary>The value of a bonus tile, or the multiplier of another tile in the block. Null until the cell needs it for the first time.</summary>
    Label? _counter;

    /// <summary>The cell's own multiplier. Null until the cell needs it for the first time.</summary>
    Badge? _booster;

    /// <summary>Whether the effect belongs to another tile of the block, and is shown here because it also applies to this tile.</summary>
    bool _isEffectShared;

    /// <summary>The effect that the cell shows, or null. It can be the multiplier of another tile in the block.</summary>
    public BlastTileEffectData? EffectData { get; private set; }

    /// <summary>Shows an effect on the tile. Null removes it.</summary>
    /// <param name="fade">Whether the effect belongs to another tile of the block.</param>
    public void SetEffect(BlastTileEffectData? effectData, bool fade)
    {
        EffectData = effectData;
        _isEffectShared = fade;
        _bubble.Show(effectData is BlastBubbleEffectData, Cell);
        LString? multiplier = effectData is BlastMultiplierBoosterData booster ? GlobalKeys.XValueMerged[booster.multiplier] : null;
        ShowBooster(_isEffectShared ? null : multiplier);
        if (Data is not BlastBonusTileData)
            SetCounter(_isEffectShared ? multiplier : null, isPale: true);
    }

    /// <summary>Updates the number after another tile has come into the cell. The cell's own effect stays.</summary>
    void UpdateEffect()
    {
        // The new tile may belong to another block, which has no multiplier.
        if (_isEffectShared)
            SetEffect(null, fade: false);
        SetCounter(Data is BlastBonusTileData bonus ? GlobalKeys.PlusValue[bonus.Amount] : null, isPale: EffectData != null);
    }

    /// <param name="text">The number in the lower right corner of the tile, or null to hide it.</param>
    void SetCounter(LString? text, bool isPale)
    {
        _counter?.Object.Active = text != null;
        if (text == null)
            return;
        _counter ??= _container.Object.AddChild(Lettering.Outlined("", .3f * Cell, Tone.Sky.Ink));
        _counter.Text = text.ToString();
        _counter.Color = Palette.White.Fade(isPale ? .8f : 1);
        _counter.Rect.Position = new Vector2(.26f, -.23f) * Cell;
    }

    /// <param name="text">The multiplier on the badge, which is in the lower right corner, too. Null hides the badge.</param>
    void ShowBooster(LString? text)
    {
        _booster?.Object.Active = text != null;
        if (text == null)
            return;
        _booster ??= _container.Object.AddChild(new Badge("", Tone.Honey, .24f * Cell));
        // The badge has grown when its multiplier was used.
        _booster.Object.Scale = Vector3.One;
        _booster.Text = text.ToString();
        _booster.Rect.Position = new Vector2(.22f, -.2f) * Cell;
    }
}
