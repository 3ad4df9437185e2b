// A figure's print on the ground. It fades out across the figure's line, and the depth lets the darkest print win, and of those the highest.
layout(location = 0) in vec3 place;
layout(location = 1) in vec4 normalAndGloss;

uniform mat4 toClip;

out vec2 darkAndHeight;

void main()
{
    darkAndHeight = vec2(step(-0.75, normalAndGloss.w), place.y);
    gl_Position = vec4((toClip * vec4(place, 1.0)).xy, 0.5 - darkAndHeight.x - place.y * 0.002, 1.0);
}
