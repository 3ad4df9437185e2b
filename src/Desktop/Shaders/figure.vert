// Figures come lit and in place. LINE makes the dark hull behind them, SHADOW their print on the ground; only LOOKS change their colours.
layout(location = 0) in vec3 placeIn;
layout(location = 1) in vec4 lightIn;
layout(location = 2) in vec2 aside;
layout(location = 3) in vec2 toneAndLook;

uniform mat4 toClip;
uniform vec3 sun;
uniform vec4 ground;
uniform vec2 lineWidth;

out vec3 place;
out vec3 light;
out float row;

#ifdef LOOKS
uniform sampler2D looks;
flat out vec4 tint;
flat out vec4 cover;
flat out vec4 rim;
flat out vec4 extra;
#endif

void main()
{
    place = placeIn;
#ifdef SHADOW
    // The light pushes each corner down to the ground; the highest one wins there.
    vec2 print = place.xz - sun.xz * (max(place.y, 0.0) / sun.y);
    gl_Position = vec4((print - ground.xy) * ground.zw * 2.0 - 1.0, 1.0 - place.y * 0.2, 1.0);
#else
    light = lightIn.xyz;
    row = toneAndLook.x / 32.0;
    gl_Position = toClip * vec4(place, 1.0);
#ifdef LINE
    gl_Position.xy += aside * 2.0 * lineWidth * gl_Position.w;
    gl_Position.z += 0.0006 * gl_Position.w;
#endif
#ifdef LOOKS
    int look = int(toneAndLook.y);
    tint = texelFetch(looks, ivec2(0, look), 0);
    cover = texelFetch(looks, ivec2(1, look), 0);
    rim = texelFetch(looks, ivec2(2, look), 0);
    extra = texelFetch(looks, ivec2(3, look), 0);
#endif
#endif
}
