namespace Engine;

/// <summary>The texture units of OpenGL, by what they are used for.</summary>
static class TextureUnits
{
    /// <summary>The number of units for textures from <see cref="ShaderValues"/>. These units come first.</summary>
    public const int ForShaders = 10;

    public const int Mask = 10, Shadows = 11, Instances = 12;

    /// <summary>The unit for creating and changing textures, so that the textures for drawing stay bound.</summary>
    public const int Edit = 13;

    public const int Count = 14;
}
