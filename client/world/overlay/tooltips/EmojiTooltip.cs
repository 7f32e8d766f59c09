using Corvane.World;

namespace Corvane.Gui.World;

/// <summary>A bubble that shows the mood of a character, with one of several icons at random.</summary>
public sealed class EmojiTooltip : EntityTooltip
{
    const float Size = 84;

    readonly Image[] _emojis;

    /// <param name="icons">The names of the icons. Each time, the bubble shows one of them at random.</param>
    public EmojiTooltip(params ReadOnlySpan<string> icons)
    {
        _emojis = new Image[icons.Length];
        for (int i = 0; i < icons.Length; i++)
            _emojis[i] = Icons.Image(icons[i], Size);
        Children = [new Bubble([.. _emojis]) { Padding = 14, TailLength = 24 }.OverCenter()];
    }

    public override Task Show(EntityBehaviour entity)
    {
        int chosen = Random.Shared.Next(_emojis.Length);
        _emojis.ShowOnly(_emojis[chosen]);
        return base.Show(entity);
    }
}
