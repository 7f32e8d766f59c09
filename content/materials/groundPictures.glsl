// Draws streets and paving. Repeats one sprite of the atlas over the surface; `uv0.w` is the index of the sprite.
#pragma light on
#pragma cull off

uniform sampler2D _AtlasTex;
uniform vec4 _CityBuilderSprites[50];   // left, bottom, width, height

vec4 Paint(Point p)
{
    vec4 picture = _CityBuilderSprites[int(p.uv0.w + 0.5)];
    // No mipmaps: they would mix in neighbouring sprites wherever the sprite repeats.
    vec4 color = p.color * textureLod(_AtlasTex, picture.xy + fract(p.uv0.xy) * picture.zw, 0.0);
    if (color.a < 0.5)
        discard;
    return color;
}
