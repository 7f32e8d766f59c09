namespace Corvane.Kit;

/// <summary>A small blue plate with the level of a building.</summary>
public sealed class LevelPlate : UIComponent
{
    public LevelPlate(int level)
    {
        With = [new BlockShape(Tone.Sky, 20, 6).Drawn()];
        Children = [Lettering.Outlined($"{level}", 40, Tone.Sky.Ink).On(Anchor.Center, y: 3)];
        this.Sized(68, 66);
    }
}
