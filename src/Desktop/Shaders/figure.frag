// Figures have three flat tones: the palette holds one row for each colour, from shade to light, and its line at the end.
in vec3 place;
in vec3 light;
in float row;

#ifdef LOOKS
flat in vec4 tint;
flat in vec4 cover;
flat in vec4 rim;
flat in vec4 extra;
#endif

uniform sampler2D palette;

out vec4 colour;

void main()
{
#ifdef SHADOW
    colour = vec4(1.0);
#else
#ifdef DISSOLVE
    // Holes grow where a pattern in space is below the share that is gone.
    vec3 cell = floor(place * 14.0);
    if (fract(sin(dot(cell, vec3(12.99, 78.23, 37.72))) * 43758.55) < extra.x)
        discard;
#endif
    float toneRow = (row + 0.5) / PALETTE_ROWS;
#ifdef LINE
    vec3 tone = texture(palette, vec2(0.985, toneRow)).rgb;
#ifdef LOOKS
    tone = mix(tone * mix(vec3(1.0), tint.rgb, 0.5), cover.rgb * 0.45, cover.a);
#endif
#else
    vec3 tone = texture(palette, vec2(light.x * 0.9, toneRow)).rgb;
#ifdef LOOKS
    tone = mix(tone * tint.rgb, cover.rgb, cover.a);
#endif
    tone += rimLight * smoothstep(0.62, 0.78, light.y) * light.z;
#ifdef LOOKS
    tone = mix(tone, rim.rgb, min(rim.a * (0.45 + light.y * 0.9), 1.0));
#endif
#endif
#ifdef LOOKS
    tone = mix(tone, vec3(dot(tone, vec3(0.3, 0.55, 0.15))), tint.a);
    colour = vec4(inAir(tone, place) * extra.y, extra.y);
#else
    colour = vec4(inAir(tone, place), 1.0);
#endif
#endif
}
