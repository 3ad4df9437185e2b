in vec2 spot;
in vec4 tone;

uniform sampler2D picture;
#ifdef EFFECTS
uniform vec2 effect;
#endif

out vec4 colour;

void main()
{
    colour = texture(picture, spot);
#ifdef EFFECTS
    if (effect.y > 0.0)
    {
        vec2 reach = effect.y / vec2(textureSize(picture, 0));
        colour *= 0.2;
        for (int i = 0; i < 8; i++)
            colour += 0.1 * texture(picture, spot + reach * vec2(cos(float(i) * 0.785), sin(float(i) * 0.785)) * (0.6 + 0.4 * float(i & 1)));
    }
#endif
    colour *= tone;
#ifdef EFFECTS
    colour.rgb = mix(colour.rgb, vec3(dot(colour.rgb, vec3(0.3, 0.55, 0.15))), effect.x);
#endif
}
