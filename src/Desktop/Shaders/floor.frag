in vec3 place;
in vec2 spot;

uniform sampler2D painting;
uniform sampler2D shadows;
uniform vec4 ground;
uniform vec3 shade;
uniform float time;

out vec4 colour;

void main()
{
    vec4 paint = texture(painting, spot);
    vec3 tone = paint.rgb;
#ifdef WATER
    // Where the painting's alpha is low there is water: light runs over it in thin bands.
    float wave = sin(place.x * 2.6 + sin(place.z * 2.1 + time * 0.9) * 1.3 + time * 0.5) * sin(place.z * 3.7 - place.x * 0.7 - time * 0.8);
    tone += (smoothstep(0.72, 0.80, wave) * 0.16 - smoothstep(0.5, 0.9, -wave) * 0.07) * step(paint.a, 0.7);
#endif
    float shadow = texture(shadows, (place.xz - ground.xy) * ground.zw).r;
    colour = vec4(inAir(tone * mix(vec3(1.0), shade, smoothstep(0.25, 0.75, shadow)), place), 1.0);
}
