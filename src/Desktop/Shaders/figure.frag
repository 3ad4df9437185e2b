// The palette holds one row for each colour, from shade to light, and its line at the end. A gloss below 0 marks the line.
in vec3 place;
in vec3 facing;
in float row;
flat in float gloss;

#ifdef LOOKS
flat in vec4 tint;
flat in vec4 cover;
flat in vec4 rim;
// The share that is gone, the opacity, 1 for a bubble, and the height from which on things shade it.
flat in vec4 fading;
#endif

#ifdef SHADED
// SHADED is the height that the map of shadows spans.
uniform sampler2D shadows;
uniform vec4 ground;
uniform vec3 sun;
uniform vec3 shade;
#endif

uniform sampler2D palette;
// The way to the light, and the normal that mirrors it.
uniform vec3 key;
uniform vec3 mirror;

out vec4 colour;

float brightness(vec3 tone)
{
    return dot(tone, vec3(0.3, 0.55, 0.15));
}

void main()
{
#ifdef SHAPE
    // Hatched and not faint: a faint colour would be denser where limbs lie over each other.
    if (fract((gl_FragCoord.x + gl_FragCoord.y) / 6.0) > 0.65)
        discard;
    colour = vec4(rim.rgb, 1.0);
    return;
#endif
    vec3 normal = normalize(facing);
    float skin = step(-0.25, gloss);
    float light = dot(normal, key);
    float edge = 1.0 - normal.z;
    vec3 tone = texture(palette, vec2(mix(0.985, light * 0.45 + 0.45, skin), row)).rgb;
#ifdef LOOKS
    tone *= tint.rgb;
    float bright = brightness(tone);
    // Lines and eyes stay dark even under a colour that covers the figure, or it would lose its drawing.
    float open = smoothstep(0.1, 0.26, bright) * skin;
    tone = mix(tone, cover.rgb * min(bright * 1.9, 1.0) + max(bright - 0.55, 0.0), cover.a * open);
#endif
    // The rim light comes from behind, on the side that is turned away from the sun; it lifts dark figures off dark ground.
    float back = clamp(normal.y * 0.5 - normal.x * sign(key.x), 0.0, 1.0);
    tone += rimLight * (smoothstep(0.5, 0.62, edge) * back * skin);
    // The outer side of a line with a halo faces away.
    tone = mix(tone, halo, (1.0 - smoothstep(-0.5, -0.3, normal.z)) * (1.0 - skin));
    float shine = smoothstep(0.962, 0.974, dot(normal, mirror));
    tone = mix(tone, vec3(1.0), shine * max(gloss, 0.0) * 0.7);
#ifdef SHADED
    vec2 print = texture(shadows, (place.xz - sun.xz * (place.y / sun.y) - ground.xy) * ground.zw).rg;
    float above = print.g * SHADED - max(place.y, fading.w);
    // Lighter than on the ground: a figure that fights in a shadow must still stand out from it.
    tone *= mix(vec3(1.0), shade, 0.7 * smoothstep(0.25, 0.75, print.r) * smoothstep(0.0, 0.15, above));
#endif

    float opacity = 1.0;
#ifdef LOOKS
    tone = mix(tone, rim.rgb, min(rim.a * (0.75 + edge * 1.1), 1.0) * open);
    tone = mix(tone, vec3(brightness(tone)), tint.a);
#endif
#ifdef FAINT
    // Holes grow where a wavy pattern in space is below the share that is gone; their edges glow.
    vec3 waves = sin(place * 13.0 + sin(place.yzx * 9.0) * 1.4);
    float left = (waves.x + waves.y + waves.z) / 6.0 + 0.5 - fading.x;
    if (left < 0.0)
        discard;
    tone = mix(tone, vec3(1.0, 0.93, 0.7), step(left, min(fading.x, 0.07)));
    opacity = fading.y * mix(1.0, min(0.1 + edge * edge * 1.5 + shine * 0.6, 0.9), fading.z);
#endif
    colour = vec4(inAir(tone, place) * opacity, opacity);
}
