// Figures come in place, their normals in the picture's space. Only LOOKS change their colours.
layout(location = 0) in vec3 placeIn;
layout(location = 1) in vec4 normalAndGloss;
layout(location = 2) in vec2 toneAndLook;

uniform mat4 toClip;

out vec3 place;
out vec3 facing;
out float row;
flat out float gloss;

#ifdef LOOKS
uniform sampler2D looks;
flat out vec4 tint;
flat out vec4 cover;
flat out vec4 rim;
flat out vec4 fading;
#endif

void main()
{
    place = placeIn;
    facing = normalAndGloss.xyz;
    gloss = normalAndGloss.w;
    row = (toneAndLook.x / TONE_STEPS + 0.5) / PALETTE_ROWS;
    gl_Position = toClip * vec4(place, 1.0);
#ifdef LOOKS
    int look = int(toneAndLook.y);
    tint = texelFetch(looks, ivec2(0, look), 0);
    cover = texelFetch(looks, ivec2(1, look), 0);
    rim = texelFetch(looks, ivec2(2, look), 0);
    fading = texelFetch(looks, ivec2(3, look), 0);
#endif
}
