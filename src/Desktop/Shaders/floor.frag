// The ground comes painted and lit. Land gets the shadows of figures here, LIQUID its moving net: no pixel pays for both.
in vec3 place;
in vec2 spot;

uniform sampler2D painting;
uniform sampler2D shadows;
uniform vec4 ground;
uniform vec3 shade;

out vec4 colour;

#ifdef LIQUID
uniform sampler2D ripples;
uniform float time;
uniform vec4 seam;
uniform vec4 plate;
// Repeats of the ripples in a cell, where seams end, and where plates begin.
uniform vec3 net;

// Wetness is 0 on land, 0.2 at the shore and 1 in the open.
vec3 flowing(vec3 tone, float wetness)
{
    // Two parabolas make a wave for a part of what a sine costs without a graphics card.
    vec2 phase = fract(place.zx * vec2(0.37, 0.3) + time * vec2(0.21, 0.27)) * 2.0 - 1.0;
    vec2 sway = 4.0 * phase * (1.0 - abs(phase));
    float depth = texture(ripples, (place.xz + sway * 0.07 + time * vec2(0.09, 0.05)) * net.x).r;
    // The shore is a seam too, which comes and goes.
    depth = min(depth, net.y + (wetness - 0.34 + (sway.x + sway.y) * 0.035) * 1.2);
    float isWet = min(wetness * 6.0, 1.0);
    tone = mix(tone, plate.rgb, clamp((depth - net.z) * 24.0, 0.0, 1.0) * plate.a * isWet);
    return mix(tone, seam.rgb, clamp((net.y - depth) * 24.0, 0.0, 1.0) * seam.a * isWet);
}
#endif

void main()
{
    vec4 paint = texture(painting, spot);
#ifdef LIQUID
    vec3 tone = flowing(paint.rgb, 1.0 - paint.a);
#else
    float shadow = texture(shadows, (place.xz - ground.xy) * ground.zw).r;
    vec3 tone = paint.rgb * mix(vec3(1.0), shade, smoothstep(0.25, 0.75, shadow));
#endif
    colour = vec4(inAir(tone, place), 1.0);
}
