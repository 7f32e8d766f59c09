/*
 * Holds each colour as a plain integer with red in the highest byte, which becomes a Paint through
 * that type's implicit conversion where one is expected.
 */
namespace Corvane.Bake.Models;

/// <summary>The colours that most models share. None is a pure black, white or grey.</summary>
static class Palette
{
    /// <summary>
    /// A const can't be a Paint, so these are ints: Red converts to 210/255, 69/255, 47/255, about
    /// (.82, .27, .18). Convert before shading, because multiplying the int itself does ordinary
    /// arithmetic on the packed number instead of scaling each channel.
    /// </summary>
    public const int
        White = 0xFFF7E8, Cream = 0xFBEBCB, Ink = 0x41353B,
        Red = 0xD2452F, BarnRed = 0xC9402E, Terracotta = 0xE8703A, Brick = 0xD08255, Orange = 0xFF8A2B, Pink = 0xF7A9A4, Rose = 0xD9546A,
        Wheat = 0xF5C243, WheatLight = 0xFFDF7E, WheatDark = 0xDC9A2C, Straw = 0xF0CB74, Honey = 0xE0A02E, Gold = 0xFFC63A,
        Teal = 0x2FA59A, Blue = 0x4C9BD6, Sky = 0x5B8FD0, Denim = 0x4F7FC0, Navy = 0x3B5C8C, Slate = 0x5D6D84, Iron = 0x4A5570,
        Purple = 0x9B6BC9, Plum = 0xA85BA5,
        Leaf = 0x6DB541, LeafLight = 0xA6D64B, LeafDark = 0x3F8F45, GrassDark = 0x6FAE45, Reed = 0x7FA545,
        Wood = 0xA76A3B, WoodLight = 0xDDA663, WoodDark = 0x71472B, WoodCut = 0xE3C08A, WoodRing = 0xC99355, Plank = 0xCF9655,
        Soil = 0x9A6540, SoilDark = 0x74482D, Sand = 0xC9A66B,
        Stone = 0xC6BDAF, StoneDark = 0x978E84, Glass = 0x7FCBE0, GlassLight = 0xC8F0F2, Water = 0x4FC0DD,
        Skin = 0xF6C79D, Apple = 0xE23B32;
}
