/*
 * Gives code a typed reference to particular characters; GlobalConfigs.GetFirstViews, for example,
 * reads meylin.view through it. The null! only silences the compiler, so a field that the content
 * leaves unset stays null and fails where it is first dereferenced.
 */
namespace Corvane;

/// <summary>The characters that code refers to directly.</summary>
public class CommonCharacters
{
    public CharacterData ted = null!;
    public CharacterData lisa = null!;
    public CharacterData meylin = null!;
    public CharacterData william = null!;
    public CharacterData sam = null!;
    public CharacterData eric = null!;
    public CharacterData lily = null!;
    public CharacterData ray = null!;
    public CharacterData victoria = null!;
    public CharacterData avani = null!;
    public CharacterData jeff = null!;
    public CharacterData ivy = null!;
    public CharacterData professor = null!;
    public CharacterData ocean = null!;
    public CharacterData zazoza = null!;
}
