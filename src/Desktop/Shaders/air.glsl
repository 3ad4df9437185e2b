// What lies between the eye and things: the colour of the light, the haze towards the far wall, darker corners.
uniform vec3 sunlight;
uniform vec3 rimLight;
uniform vec3 halo;
uniform vec3 haze;
uniform vec3 hazeRange;
uniform vec4 corners;

vec3 inAir(vec3 tone, vec3 place)
{
    float far = clamp((place.z - hazeRange.x) * hazeRange.y, 0.0, 1.0);
    tone = mix(tone * sunlight, haze, far * hazeRange.z);
    vec2 aside = gl_FragCoord.xy * corners.xy - 1.0;
    return tone * (1.0 - corners.z * dot(aside * aside, aside * aside));
}
