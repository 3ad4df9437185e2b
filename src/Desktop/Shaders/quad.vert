layout(location = 0) in vec3 place;
layout(location = 1) in vec2 spotIn;
layout(location = 2) in vec4 toneIn;

uniform mat4 toClip;

out vec2 spot;
out vec4 tone;

void main()
{
    spot = spotIn;
    tone = toneIn;
    gl_Position = toClip * vec4(place, 1.0);
}
