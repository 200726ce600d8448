layout(location = 0) in vec3 aPlace;
uniform mat4 uView, uModel;
void main() { gl_Position = uView * (uModel * vec4(aPlace, 1.0)); }
