// The painted ground of a room, or the strips of it in which liquid moves.
layout(location = 0) in vec3 position;

uniform mat4 toWorld;
uniform mat4 toClip;
uniform vec4 painted;

out vec3 place;
out vec2 spot;

void main()
{
    place = (toWorld * vec4(position, 1.0)).xyz;
    spot = (position.xz - painted.xy) / painted.zw;
    spot.y = 1.0 - spot.y;
    gl_Position = toClip * vec4(place, 1.0);
}
