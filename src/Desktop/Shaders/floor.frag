// The ground comes painted and lit; only the shadows of figures and the moving net of the liquid are added here.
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
    vec2 sway = sin(place.zx * vec2(2.3, 1.9) + time * vec2(1.3, 1.7));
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
    paint.rgb = flowing(paint.rgb, 1.0 - paint.a);
#endif
    float shadow = texture(shadows, (place.xz - ground.xy) * ground.zw).r;
    colour = vec4(inAir(paint.rgb * mix(vec3(1.0), shade, smoothstep(0.25, 0.75, shadow)), place), 1.0);
}
