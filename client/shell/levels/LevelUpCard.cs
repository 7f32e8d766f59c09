/*
 * Builds a fixed-size card wholly in its constructor, with a picture above a name and sometimes a
 * corner badge, so showing another entry takes a new card.
 */
using Corvane.Kit;

namespace Corvane.Gui.Shell;

/// <summary>One thing that a new level has opened.</summary>
sealed class LevelUpCard : UIComponent
{
    public const float Width = 184;


    public LevelUpCard(LevelNews.Entry news)
    {
        var label = Lettering.Plain("", 27).Localized(news.Name);
        label.MinFontSize = 18;
        label.Rect.Anchor = Anchor.Bottom;
        label.Rect.Size = new(Width - 16, 40);
        label.Rect.Position = new(0, 16);
        var picture = Icons.Image(news.Icon, 132);
        picture.Rect.Position = new(0, 26);
        Rect.Size = new(Width, 202);
        With = [new ShapeImage { Shape = new BlockShape(Palette.Card, 24, 7) }];
        Children = [picture, label];
        // New entries get no badge, so whatever all cards need must be set up before this return.
        if (news.Kind == LevelNews.Kind.New)
            return;
        var badge = new Badge(news.Kind == LevelNews.Kind.Upgrade ? "↑" : "+1", radius: 22);
        // The pivot is the badge's centre, so with radius 22 it sticks out 22 - 16 = 6 units
        // beyond the corner's edges.
        badge.Rect.Anchor = Anchor.TopRight with { Pivot = new(.5f) };
        badge.Rect.Position = new(-16, -16);
        Object.AddChild(badge);
    }
}
