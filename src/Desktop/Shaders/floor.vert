// The painted ground of a room, or a piece of it.
layout(location = 0) in vec3 position;

uniform mat4 toClip;
uniform vec4 piece;
uniform vec4 painted;

out vec3 place;
out vec2 spot;

void main()
{
    vec2 at = piece.xy + position.xz * piece.zw;
    place = vec3(at.x, 0.0, at.y);
    spot = (at - painted.xy) / painted.zw;
    spot.y = 1.0 - spot.y;
    gl_Position = toClip * vec4(place, 1.0);
}
