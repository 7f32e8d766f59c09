namespace Engine;

/// <summary>Who binds textures where.</summary>
static class TextureUnits
{
    /// <summary>The first units belong to the values of shaders.</summary>
    public const int ForShaders = 10;

    public const int Mask = 10, Shadows = 11, Instances = 12;

    /// <summary>For making and changing textures, so that those being drawn with stay bound.</summary>
    public const int Edit = 13;

    public const int Count = 14;
}
