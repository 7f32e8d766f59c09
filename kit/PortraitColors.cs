namespace Corvane.Kit;

/// <summary>The colours behind the characters in the portraits of quests and tales. Other portraits have their own colours.</summary>
public static class PortraitColors
{
    /// <param name="person">The asset name of the character, such as "lisa". Characters that aren't listed share one colour.</param>
    public static Color Get(string person) => Color.Hex(person switch
    {
        "ted" or "jeff" => 0xF6C15E,
        "lisa" => 0x9FD3C9,
        "meylin" => 0x9ED3E8,
        "sam" => 0xF6D08A,
        "ray" => 0xB9D48E,
        "eric" => 0x9CD3EE,
        "victoria" => 0xE8B7A0,
        "william" => 0xC9A3E4,
        "avani" => 0xF3C98B,
        "ivy" => 0xA9DDF0,
        "professor" => 0xD9C4EC,
        "ocean" => 0x7CC7BE,
        _ => 0xF9C7D4,
    });
}
